/*
 * Runs the inline script of `index.html` in the test's own document and checks what it paints on
 * the root element. Each test first fills the storage and fakes the system theme, then runs the
 * script, then reads the class and the colour scheme. The root element and the storage are shared
 * by the tests, so both are reset before each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import page from '../index.html?raw'

const root = document.documentElement

/**
 * Takes the first `<script>` tag without attributes; one with a `type` or `src` doesn't match.
 * `new Function` runs the code in the global scope, where it sees the stubbed globals.
 */
function runEarlyTheme() {
  const script = page.match(/<script>([\s\S]*?)<\/script>/)?.[1]
  if (!script) throw new Error('The page has no inline script')
  new Function(script)()
}

/**
 * Call this before `runEarlyTheme`, which reads these values. The fake `matchMedia` gives the same
 * answer to whatever query it gets.
 */
function prepare(stored: Partial<Record<string, string>>, systemDark: boolean) {
  for (const [key, value = ''] of Object.entries(stored)) localStorage.setItem(key, value)
  vi.stubGlobal('matchMedia', () => ({ matches: systemDark }))
}

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

beforeEach(() => {
  localStorage.clear()
  root.removeAttribute('class')
  root.removeAttribute('style')
  delete root.dataset.theme
})

// The rows fix the precedence: `use_system_theme` set to 'true' beats a stored `theme`, and
// `qem.theme` beats `theme`. The value 'aura' paints light under `theme` but dark under
// `qem.theme`.
test.each([
  { stored: {}, systemDark: true, scheme: 'dark' },
  { stored: {}, systemDark: false, scheme: 'light' },
  { stored: { theme: 'dark' }, systemDark: false, scheme: 'dark' },
  { stored: { theme: 'aura' }, systemDark: true, scheme: 'light' },
  { stored: { theme: 'light', use_system_theme: 'true' }, systemDark: true, scheme: 'dark' },
  { stored: { theme: 'dark', use_system_theme: 'false' }, systemDark: false, scheme: 'dark' },
  { stored: { 'qem.theme': 'aura', theme: 'light' }, systemDark: false, scheme: 'dark' },
  { stored: { 'qem.theme': 'light' }, systemDark: true, scheme: 'light' },
])('storage $stored with a dark system $systemDark paints $scheme', (row) => {
  prepare(row.stored, row.systemDark)
  runEarlyTheme()
  expect(root.classList.contains('dark')).toBe(row.scheme === 'dark')
  expect(root.style.colorScheme).toBe(row.scheme)
})

test('follows the system when the storage cannot be read', () => {
  prepare({}, true)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal('localStorage', {
    getItem() {
      throw new Error('denied')
    },
  })
  runEarlyTheme()
  expect(root.style.colorScheme).toBe('dark')
})

// The dark system would lead to a dark page here, so a class that is still 'light' shows that the
// script left the root alone.
test('keeps a theme that the application has already set', () => {
  prepare({}, true)
  root.dataset.theme = 'light'
  root.className = 'light'
  runEarlyTheme()
  expect(root.className).toBe('light')
})
