import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NavigationProvider } from '../../shell/sidebar/NavigationProvider'
import { SettingsView } from './SettingsView'

beforeEach(() => void vi.stubGlobal('hostBridge', { on: () => {}, off: () => {} }))
afterEach(cleanup)

const onClose = vi.fn()
const view = (section?: string) => (
  <IntlProvider locale="en">
    <NavigationProvider>
      <SettingsView onClose={onClose} viewOptions={{ section }} contents={{}} />
    </NavigationProvider>
  </IntlProvider>
)
const heading = () => screen.getByRole('heading').textContent

test('a section opens its tab, and an unknown section changes nothing', async () => {
  const { rerender } = render(view())
  expect(heading()).toBe('Models')
  rerender(view('prompts'))
  expect(heading()).toBe('Chat')
  await userEvent.click(screen.getByRole('tab', { name: 'App' }))
  rerender(view('unheard-of'))
  expect(heading()).toBe('App')
})

test('Escape closes the settings, unless something in them handles it', async () => {
  render(view())
  const take = (event: Event) => event.preventDefault()
  document.body.addEventListener('keydown', take)
  await userEvent.keyboard('{Escape}')
  expect(onClose).not.toHaveBeenCalled()
  document.body.removeEventListener('keydown', take)
  await userEvent.keyboard('{Escape}')
  expect(onClose).toHaveBeenCalledOnce()
})
