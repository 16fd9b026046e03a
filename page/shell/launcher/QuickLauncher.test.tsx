import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { QuickLauncher } from './QuickLauncher'

afterEach(cleanup)

test('Escape closes the window, but not while it only drops the suggestion of an input method', () => {
  const closeWindow = vi.fn()
  vi.stubGlobal('hostBridge', { closeWindow })
  render(
    <IntlProvider locale="en">
      <QuickLauncher />
    </IntlProvider>,
  )
  const field = screen.getByRole('textbox')
  fireEvent.keyDown(field, { key: 'Escape', isComposing: true })
  expect(closeWindow).not.toHaveBeenCalled()
  fireEvent.keyDown(field, { key: 'Escape' })
  expect(closeWindow).toHaveBeenCalledOnce()
})
