import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ElicitationRequest } from './ElicitationRequest'

const connection = vi.hoisted(() => ({ lose() {} }))
vi.mock('../../core/acp/connection', async (load) => ({
  ...(await load<object>()),
  subscribeAcpReconnecting: (listener: (isReconnecting: boolean) => void) => {
    connection.lose = () => listener(true)
  },
}))

const onSubmit = vi.fn<() => Promise<boolean>>()

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.resetAllMocks()
})

const ask = (properties: Record<string, unknown>) => (
  <IntlProvider locale="en">
    <ElicitationRequest
      sessionId="s"
      isCancelledMessage={false}
      isClicked={false}
      actionRequiredContent={{
        type: 'actionRequired',
        data: {
          actionType: 'elicitation',
          id: 'e1',
          message: '',
          requested_schema: { properties },
          expiresAt: Date.now() + 300_000,
        },
      }}
      onSubmit={onSubmit}
    />
  </IntlProvider>
)
const show = (properties: Record<string, unknown>) => render(ask(properties))
const press = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })))
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))

test('the input survives a failed delivery', async () => {
  onSubmit.mockResolvedValueOnce(false)
  onSubmit.mockRejectedValueOnce(new Error('No connection'))
  const log = vi.spyOn(console, 'error').mockReturnValue()
  show({ city: { type: 'string' } })
  fireEvent.change(screen.getByLabelText('city'), { target: { value: 'Bergen' } })
  for (const _ of ['refused', 'failed']) {
    await press('Submit')
    expect(screen.getByRole('alert').textContent).toContain('no longer active')
  }
  expect(log).toHaveBeenCalledOnce()

  onSubmit.mockResolvedValue(true)
  await press('Submit')
  expect(onSubmit).toHaveBeenLastCalledWith('e1', { city: 'Bergen' })
  expect(screen.getByText('Information submitted')).toBeTruthy()
  expect(screen.queryByRole('alert')).toBeNull()
})

test('the input is restored when the agent asks again, but only after a lost connection', async () => {
  onSubmit.mockResolvedValue(true)
  const properties = { town: { type: 'string' } }
  const { rerender } = show(properties)
  const typed = () => screen.getByLabelText<HTMLInputElement>('town').value
  fireEvent.change(screen.getByLabelText('town'), { target: { value: 'Bergen' } })
  await press('Submit')
  await pass(1)
  rerender(ask(properties))
  expect(screen.queryByText('Information submitted')).toBeNull()
  expect(typed()).toBe('Bergen')

  await press('Submit')
  cleanup()
  show(properties)
  expect(typed()).toBe('')
  cleanup()
  connection.lose()
  show(properties)
  expect(typed()).toBe('Bergen')
  await press('Submit')
  connection.lose()
  cleanup()
  await pass(60)
  show(properties)
  expect(typed()).toBe('')
})

test('a request without fields can be accepted until it expires', async () => {
  show({})
  expect(screen.getByText('Qem needs some information from you.')).toBeTruthy()
  await pass(235)
  expect(screen.getByText('Waiting for your response (1:05 remaining)')).toBeTruthy()
  onSubmit.mockResolvedValue(false)
  await press('Accept')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith('e1', {})
  await pass(65)
  expect(screen.getByRole('status').textContent).toContain('This request has expired')
  expect(screen.queryByRole('button')).toBeNull()
})
