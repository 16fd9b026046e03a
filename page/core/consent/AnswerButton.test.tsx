import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { AnswerButton } from './AnswerButton'

vi.mock('./useStandstill', () => ({
  useStandstill: () => ({ isStill: true, wasStillAt: (time: number) => time >= 700 }),
}))

afterEach(cleanup)

type Click = [time: number, detail: number]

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
  const button = screen.getByRole('button')
  for (const [time, detail] of clicks) {
    const click = createEvent.click(button, { detail })
    Object.defineProperty(click, 'timeStamp', { value: time })
    fireEvent(button, click)
  }
  expect(onClick).toHaveBeenCalledTimes(answers)
})
