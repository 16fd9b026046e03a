import { act, cleanup, render } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HostEventListener } from '../../../bridge/hostEvents'
import { applyThemeTokens } from './applyThemeTokens'
import { type ThemePreference, ThemeProvider, useTheme } from './ThemeProvider'
import { themeTokens } from './tokens'

const root = document.documentElement
let settings: Record<string, unknown>
let systemDark: boolean
let onSystemChange: () => void
let onOtherWindow: HostEventListener<'theme-changed'>
let choose: (preference: ThemePreference) => void
const broadcastThemeChange = vi.fn()

beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({
    matches: systemDark,
    addEventListener: (_: string, listener: () => void) => {
      onSystemChange = listener
    },
    removeEventListener: () => {},
  }))
  vi.stubGlobal('hostBridge', {
    getSetting: async (key: string) => settings[key],
    setSetting: async (key: string, value: unknown) => {
      settings[key] = value
    },
    on: (_: string, listener: typeof onOtherWindow) => {
      onOtherWindow = listener
    },
    off: () => {},
    broadcastThemeChange,
  })
})

afterEach(cleanup)

function Chooser() {
  choose = useTheme().setUserThemePreference
  return null
}

async function open(stored: typeof settings, dark = false) {
  settings = stored
  systemDark = dark
  render(
    <ThemeProvider>
      <Chooser />
    </ThemeProvider>,
  )
  await act(async () => {})
}

test.each([
  { theme: 'aura', useSystemTheme: false, dark: false, shown: 'aura', variant: 'dark' },
  { theme: 'light', useSystemTheme: true, dark: true, shown: 'dark', variant: 'dark' },
  { theme: 'sepia', useSystemTheme: false, dark: true, shown: 'light', variant: 'light' },
])(
  'stored $theme, system $useSystemTheme shows $shown',
  async ({ dark, shown, variant, ...row }) => {
    await open(row, dark)
    expect(root.dataset.theme).toBe(shown)
    expect(root.classList.contains(variant)).toBe(true)
    expect(root.style.colorScheme).toBe(variant)
  },
)

test('the next window starts with the chosen theme, before the settings are loaded', async () => {
  await open({ theme: 'aura', useSystemTheme: false })
  applyThemeTokens()
  const background = () => root.style.getPropertyValue('--color-background-primary')
  expect(background()).toBe(themeTokens.aura.tokens['--color-background-primary'])
  await act(async () => choose('system'))
  applyThemeTokens()
  expect(background()).toBe(themeTokens.light.tokens['--color-background-primary'])
})

test('choosing the system keeps the stored theme, tells the other windows and follows live', async () => {
  await open({ theme: 'aura', useSystemTheme: false }, true)
  await act(async () => choose('system'))
  expect(settings).toEqual({ theme: 'aura', useSystemTheme: true })
  expect(broadcastThemeChange).toHaveBeenLastCalledWith({
    mode: 'dark',
    useSystemTheme: true,
    theme: 'dark',
  })

  systemDark = false
  act(() => onSystemChange())
  expect(root.dataset.theme).toBe('light')
})

test('follows a choice made in another window without announcing it again', async () => {
  await open({ theme: 'light', useSystemTheme: false })
  broadcastThemeChange.mockClear()
  await act(async () =>
    onOtherWindow(undefined, { mode: 'dark', useSystemTheme: false, theme: 'aura' }),
  )
  expect(root.dataset.theme).toBe('aura')
  expect(broadcastThemeChange).not.toHaveBeenCalled()
})
