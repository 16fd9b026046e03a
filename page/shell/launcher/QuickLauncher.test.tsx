import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import page from '../../index.html?raw'
import { QuickLauncher } from './QuickLauncher'

const createChatWindow = vi.fn()

afterEach(() => {
  cleanup()
  localStorage.clear()
  location.hash = ''
  vi.unstubAllGlobals()
})

/** Types before the launcher's code has loaded. */
async function typeEarly(text: string) {
  vi.stubGlobal('hostBridge', { createChatWindow, closeWindow() {} })
  vi.stubGlobal('appConfig', { get: () => undefined })
  location.hash = '#/launcher'
  const body = new DOMParser().parseFromString(page, 'text/html').body
  new Function(body.querySelector('script')?.textContent ?? '')()
  await userEvent.keyboard(text)
  render(
    <IntlProvider locale="en">
      <QuickLauncher />
    </IntlProvider>,
  )
}

test('text that was typed while the launcher loaded is continued', async () => {
  localStorage.setItem('launcherText', 'yesterday')
  await typeEarly('How is')
  await userEvent.keyboard(' the weather?')
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'How is the weather?')
})

test('a question that was sent while the launcher loaded is asked', async () => {
  await typeEarly('How is the weather?{Enter}')
  expect(createChatWindow).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ query: 'How is the weather?' }),
  )
})
