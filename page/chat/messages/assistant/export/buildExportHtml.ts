import { escapeHtml } from '../../../../core/escapeHtml'
import styles from './exportedReply.css?inline'

interface Frame {
  title: string
  timestamp: string
  footer?: string
}

/** A whole document around the HTML of a reply. */
export const buildExportHtml = (reply: string, { title, timestamp, footer = '' }: Frame) =>
  `<!doctype html>
<html>
<head>
<meta charset="utf-8">
<style>${styles}</style>
</head>
<body>
<header>
<div class="title">${escapeHtml(title)}</div>
<div class="time">${escapeHtml(timestamp)}</div>
</header>
<main>${reply}</main>
<footer>${escapeHtml(footer)}</footer>
</body>
</html>
`
