import * as buildSettings from '../../../bridge/buildSettings'
import { escapeHtml } from '../../core/escapeHtml'
import { partnerCertificateNumber } from './certificateNumber'
import { certificateSeal } from './certificateSeal'
import { buildGrantText, companyName } from './grantText'
import logo from './logo.png?inline'
import paper from './paper.jpg?inline'
import type { PartnerCertificateInput } from './partnerCertificate'

const wordings = {
  channel: { title: '授权证书', seal: '授权专用章' },
  fde: { title: '认证证书', seal: '认证专用章' },
}

/** Hides the middle four digits of a phone number. */
export const maskMobileNumber = (text: string): string =>
  text.trim().replace(/^(1[3-9]\d)\d{4}(\d{4})$/, '$1****$2')

export const formatCertificateDate = (text: string): string =>
  text.replace(
    /^\s*(\d{4})-(\d{2})-(\d{2})\s*$/,
    (_, year, month, day) => `${year}年${Number(month)}月${Number(day)}日`,
  )

/** Host on which anybody can verify the certificate. */
function verificationHost(server: string): string {
  const typed = server.trim()
  const address = typed.includes('://') ? typed : `https://${typed}`
  return new URL(URL.canParse(address) ? address : buildSettings.platformUrl).host
}

// On screen the page shrinks to the width of its iframe. `geometricPrecision` keeps the line breaks
// where they are in print.
const style = `
@page { size: A4; margin: 0 }
* { box-sizing: border-box; margin: 0; padding: 0 }
html { print-color-adjust: exact; text-rendering: geometricPrecision }
.sheet {
  position: relative; width: 210mm; height: 297mm; padding: 20mm 24mm 18mm; overflow: hidden;
  background: #fff url("${paper}") 0 0 / 100% 100% no-repeat; color: #1a1a1a;
  font-family: "PingFang SC", "Microsoft YaHei", "Noto Sans CJK SC", "Source Han Sans SC", "WenQuanYi Zen Hei", system-ui, sans-serif;
}
@media screen {
  html { container-type: inline-size }
  .frame { --scale: min(1, 100cqw / 210mm); height: calc(297mm * var(--scale)); overflow: hidden }
  .sheet { transform: scale(var(--scale)); transform-origin: 0 0 }
}
.number, .english, h1 { text-align: center }
.number { font-size: 10pt }
.english { margin-top: 5mm; font-size: 8pt; letter-spacing: .35em; color: #6b6b6b }
.logo { display: block; height: 13mm; margin: 7mm auto 0 }
h1 { margin-top: 13mm; font-size: 44pt; font-weight: 700; line-height: 1.1 }
.body { margin-top: 9mm; font-size: 13pt; line-height: 2.15; text-align: justify }
.body p { text-indent: 2em }
.body p + p { margin-top: 5mm }
.body .note { font-size: 11pt }
.body .check { margin-top: 2mm; font-size: 8.5pt; text-indent: 0 }
.signature { position: absolute; left: 24mm; right: 24mm; bottom: 42mm; font-size: 12pt }
.seal { position: absolute; right: 40mm; top: -33mm; width: 44mm; height: 44mm }
.date { margin-top: 18mm; text-align: right }
`

/** The certificate as a self-contained HTML document, for the screen and for A4 paper. */
export function renderPartnerCertificate(input: PartnerCertificateInput): string {
  const { kind, name, account, printedAt, server } = input
  const { title, seal } = wordings[kind]
  const given = (override: string | undefined, own: string) =>
    escapeHtml(override?.trim() ? override : own)
  const today = formatCertificateDate(printedAt)
  return `<!doctype html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<title>${title} · ${escapeHtml(name)}</title>
<style>${style}</style>
</head>
<body>
<div class="frame">
<main class="sheet">
<p class="number">授权编号：${escapeHtml(partnerCertificateNumber(input))}</p>
<p class="english">CERTIFICATE OF AUTHORIZATION</p>
<img class="logo" src="${logo}" alt="Quon数字科技 KESTRO">
<h1>授&nbsp;&nbsp;权&nbsp;&nbsp;书</h1>
<div class="body">
<p>兹授权 <strong>${escapeHtml(name || '—')}</strong>（AQO 账号 ${escapeHtml(maskMobileNumber(account))}）${given(input.grantBodyOverride, buildGrantText(input))}</p>
<p>授权有效期：自 ${given(input.validFromOverride, today)} 起，至账号在册状态终止之日止。</p>
<p class="note">注：本授权书以有本司公章之正本为有效文本，不得涂改转让。</p>
<p class="check">核验方式：登录 ${escapeHtml(verificationHost(server))} 查询该账号在册身份 · 本授权书依据 AQO 在册身份数据生成</p>
</div>
<div class="signature">
<p>授权单位：${companyName}</p>
${certificateSeal(seal)}
<p class="date">${given(input.issuedOnOverride, today)}</p>
</div>
</main>
</div>
</body>
</html>`
}
