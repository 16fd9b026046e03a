import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { AnswerButton } from './AnswerButton'
import { OpenQuestion } from './OpenQuestion'

vi.mock('./useStandstill', () => ({
  useStandstill: () => ({ isStill: true, wasStillAt: (time: number) => time >= 700 }),
}))

afterEach(cleanup)

type Click = [time: number, detail: number]

function click([time, detail]: Click) {
  const button = screen.getByRole('button')
  const event = createEvent.click(button, { detail })
  Object.defineProperty(event, 'timeStamp', { value: time })
  fireEvent(button, event)
}

test.each<[string, Click[], answers: number]>([
  ['a click that comes too soon', [[500, 1]], 0],
  ['the rest of a double click that began elsewhere', [[750, 2]], 0],
  [
    'a double click',
    [
      [750, 1],
      [900, 2],
    ],
    1,
  ],
  [
    'fast clicks that began too soon',
    [
      [500, 1],
      [650, 2],
      [800, 3],
      [950, 4],
    ],
    1,
  ],
])('%s', (_case, clicks, answers) => {
  const onClick = vi.fn()
  render(<AnswerButton onClick={onClick}>Allow</AnswerButton>)
  clicks.forEach(click)
  expect(onClick).toHaveBeenCalledTimes(answers)
})

test('a press that comes too soon repeats the question to screen readers', () => {
  document.ariaNotify = vi.fn()
  render(
    <OpenQuestion question="Run it?">
      <AnswerButton>Allow</AnswerButton>
    </OpenQuestion>,
  )
  click([500, 1])
  expect(document.ariaNotify).toHaveBeenCalledExactlyOnceWith('Run it?')
  delete document.ariaNotify
})
