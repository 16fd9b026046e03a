import { act, cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { toast } from 'react-toastify'
import { afterEach, expect, test, vi } from 'vitest'
import { ToastService } from './ToastService'
import { Toasts } from './Toasts'

afterEach(() => {
  act(() => toast.dismiss())
  cleanup()
})

const failure = { title: 'Memory', msg: 'It broke', recoverHints: 'Explain this' }
const askButtons = () => screen.queryAllByRole('button', { name: 'Ask qem' })

test('a failure with a prompt can be sent to the agent, one question at a time', async () => {
  let opened = () => {}
  const askAgent = vi.fn(
    () =>
      new Promise<void>((resolve) => {
        opened = resolve
      }),
  )
  render(
    <IntlProvider locale="en">
      <Toasts askAgent={askAgent} />
    </IntlProvider>,
  )
  act(() => {
    const item = { status: 'error' as const, error: 'HTTP 500', recoverHints: 'Explain that' }
    const items = [
      { ...item, name: 'one' },
      { ...item, name: 'two' },
    ]
    void new ToastService().extensionLoading(items, 2, true)
  })
  await userEvent.click(await screen.findByText('Show details'))
  await userEvent.click(askButtons()[0] ?? document.body)
  expect(askAgent).toHaveBeenCalledExactlyOnceWith('Explain that')
  for (const button of screen.getAllByRole('button', { name: 'qem is working…' }))
    expect(button).toHaveProperty('disabled', true)
  act(() => opened())
  await waitFor(() => expect(askButtons()).toHaveLength(2))

  act(() => new ToastService().error(failure))
  await screen.findByText('It broke')
  expect(askButtons()).toHaveLength(3)
})

test('without `askAgent` no toast offers to ask the agent', async () => {
  render(
    <IntlProvider locale="en">
      <Toasts />
    </IntlProvider>,
  )
  act(() => new ToastService().error(failure))
  await screen.findByText('It broke')
  expect(askButtons()).toEqual([])
})
