import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Toasts } from '../ui/toasts/Toasts'
import { CommitInput } from './CommitInput'
import { SettingSwitch } from './SettingSwitch'
import { useSave } from './useSave'

let write: ReturnType<typeof vi.fn<(value: unknown) => Promise<void>>>

beforeEach(() => {
  write = vi.fn(async () => {})
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

/** A setting that stores whole numbers, as most do. */
function Turns() {
  const save = useSave()
  const [stored, setStored] = useState(5)
  return (
    <CommitInput
      aria-label="Turns"
      value={String(stored)}
      onCommit={(typed) =>
        save('Turns', async () => {
          await write(typed)
          setStored(Math.round(Number(typed)))
        })
      }
    />
  )
}

function Watch() {
  const [isOn, setIsOn] = useState(false)
  const change = async (next: boolean) => {
    await write(next)
    setIsOn(next)
  }
  return <SettingSwitch title="Watch" description="Look on" isOn={isOn} onChange={change} />
}

const show = () =>
  render(
    <IntlProvider locale="en">
      <Toasts />
      <Turns />
      <Watch />
    </IntlProvider>,
  )

const fail = () => write.mockRejectedValueOnce(new Error('Out of order'))
const field = () => screen.getByLabelText<HTMLInputElement>('Turns')

test('a field saves when the user leaves it, and then shows the stored value', async () => {
  show()
  await userEvent.tab()
  await userEvent.tab()
  expect(write).not.toHaveBeenCalled()

  await userEvent.clear(field())
  await userEvent.type(field(), '12.6')
  expect(write).not.toHaveBeenCalled()
  await userEvent.tab()
  expect(write.mock.calls).toEqual([['12.6']])
  await waitFor(() => expect(field().value).toBe('13'))
})

test.each([
  ['its screen closes', () => cleanup()],
  ['the window closes', () => fireEvent(window, new Event('pagehide'))],
])('typed text is saved once when %s', async (_how, leave) => {
  show()
  await userEvent.type(field(), '0')
  leave()
  cleanup()
  expect(write.mock.calls).toEqual([['50']])
})

test('text that could not be stored stays, and is saved on the next attempt', async () => {
  show()
  fail()
  await userEvent.type(field(), '0{Enter}')
  await screen.findByText('Failed to save "Turns"')
  expect(field().value).toBe('50')
  await userEvent.tab()
  expect(write.mock.calls).toEqual([['50'], ['50']])
})

test('a switch changes at once, and goes back when the change could not be stored', async () => {
  show()
  const toggle = screen.getByRole('switch', { name: 'Watch' })
  await userEvent.click(toggle)
  expect(toggle.getAttribute('aria-checked')).toBe('true')

  let refuse = (_error: Error) => {}
  write.mockReturnValueOnce(new Promise((_resolve, reject) => (refuse = reject)))
  await userEvent.click(toggle)
  expect(toggle.getAttribute('aria-checked')).toBe('false')
  refuse(new Error('Out of order'))
  await waitFor(() => expect(toggle.getAttribute('aria-checked')).toBe('true'))
  await screen.findByText('Failed to save "Watch"')
})
