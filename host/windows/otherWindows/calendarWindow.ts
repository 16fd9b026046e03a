import type { BrowserWindow } from 'electron'
import { log } from '../../log'
import { appLocale } from '../../settings/appLocale'
import { newPageWindow, pageUrl } from '../pageWindow'

/** Opens the calendar of a team conversation in its own window. */
export async function openCollabCalendar(
  parent: BrowserWindow,
  { convId, title }: { convId?: string; title?: string } = {},
): Promise<{ ok: true }> {
  const window = newPageWindow(
    { QEM_LOCALE: appLocale(), QEM_VERSION: process.env.QEM_VERSION },
    {
      parent,
      title: title ? `协作日历 · ${title}` : '协作日历',
      width: 1080,
      height: 800,
      useContentSize: true,
      minWidth: 780,
      minHeight: 560,
      show: false,
    },
  )
  try {
    await window.loadURL(pageUrl('/collab-calendar', { conv: convId || undefined, title }))
  } catch (error) {
    log.error('open-collab-calendar: loadURL failed', error)
    if (!window.isDestroyed()) await window.loadURL(failurePage(error)).catch(() => {})
  }
  if (!window.isDestroyed()) window.show()
  return { ok: true }
}

function failurePage(error: unknown): string {
  const text = error instanceof Error ? `${error.name}: ${error.message}` : String(error)
  const escaped = text.replace(/[<>&]/g, (character) => `&#${character.charCodeAt(0)};`)
  const page = `<!doctype html><meta charset="utf-8"><title>协作日历</title>
<h1>协作日历窗口加载失败</h1>
<pre>${escaped}</pre>
<p>这一步失败不影响主窗口，把这段原文发给 QEM 即可定位。</p>`
  return `data:text/html;charset=utf-8,${encodeURIComponent(page)}`
}
