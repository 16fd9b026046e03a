import { cleanup, fireEvent, render, renderHook } from '@testing-library/react'
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defaultKeyboardShortcuts } from '../../../bridge/settings'
import { FullscreenClassSync } from './FullscreenClassSync'
import { useDropGuard } from './useDropGuard'
import { useNewWindowShortcut } from './useNewWindowShortcut'
import { useTitleBarZoom } from './useTitleBarZoom'

const createChatWindow = vi.fn()
const toggleZoom = vi.fn()
const exitFullscreen = vi.fn()
let tellPage = (_change: { key: string }) => {}
let newChatWindow: string | null

beforeEach(() => {
  newChatWindow = defaultKeyboardShortcuts.newChatWindow
  vi.stubGlobal('appConfig', { get: () => '/work' })
  vi.stubGlobal('hostBridge', {
    platform: 'linux',
    createChatWindow,
    toggleZoom,
    exitFullscreen,
    getIsFullScreen: async () => true,
    on: () => {},
    off: () => {},
    getSetting: async () => ({ ...defaultKeyboardShortcuts, newChatWindow }),
    onSettingsChanged: (listener: typeof tellPage) => {
      tellPage = listener
      return () => {}
    },
  })
})

afterEach(() => {
  cleanup()
  vi.clearAllMocks()
  vi.unstubAllGlobals()
})

test('the page opens new windows only by the default shortcut', async () => {
  renderHook(useNewWindowShortcut)
  await act(async () => {})
  const press = (keys: object) => fireEvent.keyDown(document.body, { key: 'n', ...keys })
  expect(press({ ctrlKey: true })).toBe(false)
  expect(press({ ctrlKey: true, repeat: true })).toBe(false)
  press({ ctrlKey: true, shiftKey: true })
  press({ metaKey: true })
  expect(createChatWindow).toHaveBeenCalledExactlyOnceWith({ dir: '/work' })

  newChatWindow = 'CommandOrControl+Alt+N'
  await act(async () => tellPage({ key: 'keyboardShortcuts' }))
  expect(press({ ctrlKey: true })).toBe(true)
  expect(createChatWindow).toHaveBeenCalledOnce()
})

test('a file can only be dropped where there is a place for it', () => {
  renderHook(useDropGuard)
  const view = render(
    <div>
      <p data-testid="beside" />
      <div data-drop-zone="true">
        <p data-testid="inside" />
      </div>
    </div>,
  )
  const isRefused = (place: string) => !fireEvent.drop(view.getByTestId(place))
  expect([isRefused('beside'), isRefused('inside')]).toEqual([true, false])
})

test('a double click at the top zooms the window, unless it is meant for a control', () => {
  renderHook(useTitleBarZoom)
  const view = render(<button type="button">Control</button>)
  fireEvent.doubleClick(view.getByRole('button'), { clientY: 10 })
  fireEvent.doubleClick(document.body, { clientY: 49 })
  expect(toggleZoom).not.toHaveBeenCalled()
  fireEvent.doubleClick(document.body, { clientY: 48 })
  expect(toggleZoom).toHaveBeenCalledOnce()
})

test('Escape leaves full screen, unless it clears a search field', () => {
  const view = render(
    <>
      <FullscreenClassSync />
      <input type="search" defaultValue="open" />
    </>,
  )
  fireEvent.keyDown(view.getByRole('searchbox'), { key: 'Escape' })
  expect(exitFullscreen).not.toHaveBeenCalled()
  fireEvent.keyDown(document.body, { key: 'Escape' })
  expect(exitFullscreen).toHaveBeenCalledOnce()
})
