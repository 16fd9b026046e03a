import { EventEmitter } from 'node:events'
import type { BrowserWindow, Input } from 'electron'
import { expect, test, vi } from 'vitest'
import { newPageWindow } from '../pageWindow'
import { openQuickLauncher } from './launcherWindow'

vi.mock('../pageWindow', () => ({ newPageWindow: vi.fn(), pageUrl: () => '' }))
vi.mock('../windowConfig', () => ({ baseWindowConfig: () => ({}) }))

test('Escape closes the launcher, unless an input method needs it', () => {
  const webContents = new EventEmitter()
  const destroy = vi.fn()
  const window = { webContents, destroy, loadURL: async () => {} }
  vi.mocked(newPageWindow).mockReturnValue(
    Object.assign(new EventEmitter(), window) as unknown as BrowserWindow,
  )
  openQuickLauncher()
  const press = (input: Partial<Input>) =>
    webContents.emit('before-input-event', new Event('input'), { key: 'Escape', ...input })

  press({ type: 'keyDown', isComposing: true })
  press({ type: 'keyUp', isComposing: false })
  expect(destroy).not.toHaveBeenCalled()
  press({ type: 'keyDown', isComposing: false })
  expect(destroy).toHaveBeenCalledOnce()
})
