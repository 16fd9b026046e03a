/*
 * Checks what the error boundary shows and logs when a screen throws while rendering. Every row
 * renders a component that throws a given value, with a stubbed version setting and a stubbed host
 * log.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ErrorBoundary } from './ErrorBoundary'

const logInfo = vi.fn()

beforeEach(() => {
  // React also reports caught render errors to the console, which would clutter the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.stubGlobal('hostBridge', { logInfo })
})

afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

// Anything can be thrown, so the rows cover an `Error`, a plain string and null. Without a version
// the heading is the generic sentence.
test.each([
  { thrown: new Error('No canvas'), text: 'No canvas', version: '4.1', head: /in Qem v4\.1\./ },
  { thrown: 'Plain text', text: 'Plain text', version: undefined, head: 'An error occurred.' },
  { thrown: null, text: 'Unknown error', version: undefined, head: 'An error occurred.' },
])('a screen that throws $thrown shows "$text"', ({ thrown, text, version, head }) => {
  vi.stubGlobal('appConfig', { get: () => version })
  const Broken = () => {
    throw thrown
  }
  render(
    <IntlProvider locale="en">
      <ErrorBoundary>
        <Broken />
      </ErrorBoundary>
    </IntlProvider>,
  )
  expect(screen.getByText(text)).toBeTruthy()
  expect(screen.getByText(head)).toBeTruthy()
  // A thrown string or null has no stack of its own, so the `at Broken` line has to come from the
  // component stack. Renaming the component breaks the pattern.
  expect(logInfo).toHaveBeenLastCalledWith(expect.stringMatching(/^\[ERROR\] .*\n\s+at Broken/))
})
