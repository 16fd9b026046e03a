import type { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { log } from '../log'
import { markPageLoading, markPageReady, sendWhenReady } from './sendWhenReady'

function openWindow() {
  const sent: unknown[][] = []
  const webContents = {
    isDestroyed: () => false,
    send: (...message: unknown[]) => sent.push(message),
  }
  const window = { id: 7, isDestroyed: () => false, webContents } as unknown as BrowserWindow
  return { window, sent }
}

test('an event sent while the page loads is delivered once, when the page is ready', () => {
  const { window, sent } = openWindow()
  const info = vi.spyOn(log, 'info').mockReturnValue()
  sendWhenReady(window, 'add-extension', 'qem://extension?cmd=one')
  sendWhenReady(window, 'set-initial-message', 'my secret plan', { noAutoSubmit: true })
  sendWhenReady(window, 'add-extension', 'qem://extension?cmd=two')
  expect(sent).toEqual([])

  markPageReady(window)
  markPageReady(window)
  expect(sent).toEqual([
    ['add-extension', 'qem://extension?cmd=two'],
    ['set-initial-message', 'my secret plan', { noAutoSubmit: true }],
  ])
  expect(JSON.stringify(info.mock.calls)).not.toContain('secret')
})

test('after a reload, events wait until the page is ready again', () => {
  const { window, sent } = openWindow()
  markPageReady(window)
  markPageLoading(window)
  sendWhenReady(window, 'open-session', '7')
  expect(sent).toEqual([])
  markPageReady(window)
  expect(sent).toEqual([['open-session', '7']])
})
