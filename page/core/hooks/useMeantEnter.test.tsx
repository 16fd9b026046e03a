import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react'
import { useRef } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useMeantEnter } from './useMeantEnter'

const send = vi.fn()

function Composer() {
  const box = useRef<HTMLTextAreaElement>(null)
  const isMeantToSend = useMeantEnter(box)
  return (
    <textarea
      ref={box}
      onKeyDown={(event) => event.key === 'Enter' && isMeantToSend(event) && send()}
    />
  )
}

beforeEach(() => {
  vi.useFakeTimers()
  send.mockClear()
  render(<Composer />)
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

const box = () => screen.getByRole('textbox')
/** Browsers name the device with which the user has moved the focus. */
const focus = (sourceCapabilities: object | null) =>
  fireEvent(box(), Object.assign(createEvent.focus(box()), { sourceCapabilities }))

const steps = {
  'a script focuses': () => focus(null),
  'the user focuses': () => focus({}),
  'the window loses the focus'() {
    box().focus()
    fireEvent.blur(box())
  },
  'a second passes': () => vi.advanceTimersByTime(1001),
  'a word is pasted': () => fireEvent.input(box()),
  'a click elsewhere': () => fireEvent.pointerDown(document.body),
  'a key elsewhere': () => fireEvent.keyDown(document.body, { key: 'Enter' }),
  Escape: () => fireEvent.keyDown(document.body, { key: 'Escape' }),
  'a click into the box': () => fireEvent.pointerDown(box()),
  'an arrow key': () => fireEvent.keyDown(box(), { key: 'ArrowLeft' }),
  Enter: () => fireEvent.keyDown(box(), { key: 'Enter' }),
  'Enter held down': () => fireEvent.keyDown(box(), { key: 'Enter', repeat: true }),
}

test.each<[sent: number, (keyof typeof steps)[]]>([
  [0, ['a script focuses', 'Enter', 'Enter']],
  [1, ['a script focuses', 'a second passes', 'Enter']],
  [1, ['a script focuses', 'a word is pasted', 'Enter']],
  [1, ['a script focuses', 'an arrow key', 'Enter']],
  [1, ['a script focuses', 'a click into the box', 'Enter']],
  [1, ['a click elsewhere', 'a script focuses', 'Enter']],
  [1, ['a key elsewhere', 'Escape', 'a script focuses', 'Enter']],
  [0, ['a click elsewhere', 'a second passes', 'a script focuses', 'Enter']],
  [0, ['a click elsewhere', 'a key elsewhere', 'a script focuses', 'Enter']],
  [1, ['the user focuses', 'Enter', 'Enter held down']],
  [1, ['a second passes', 'the window loses the focus', 'a script focuses', 'Enter']],
])('sends %i times: %s', (sent, taken) => {
  for (const step of taken) steps[step]()
  expect(send).toHaveBeenCalledTimes(sent)
})
