import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { AnswerButton } from './AnswerButton'
import { OpenQuestion } from './OpenQuestion'

vi.mock('./useStandstill', () => ({
  useStandstill: () => ({ isStill: true, wasStillAt: (time: number) => time >= 700 }),
}))

afterEach(cleanup)

function click(time: number) {
  const button = screen.getByRole('button')
  const event = createEvent.click(button)
  Object.defineProperty(event, 'timeStamp', { value: time })
  fireEvent(button, event)
}

test('a click that comes too soon is no answer', () => {
  const onClick = vi.fn()
  render(<AnswerButton onClick={onClick}>Allow</AnswerButton>)
  click(699)
  expect(onClick).not.toHaveBeenCalled()
  click(700)
  expect(onClick).toHaveBeenCalledOnce()
})

test('a press that comes too soon points out the question, to screen readers too', () => {
  const animate = vi.fn()
  Element.prototype.animate = animate
  document.ariaNotify = vi.fn()
  render(
    <OpenQuestion question="Run it?">
      <AnswerButton>Allow</AnswerButton>
    </OpenQuestion>,
  )
  click(500)
  expect(animate.mock.contexts).toEqual([screen.getByRole('group')])
  expect(document.ariaNotify).toHaveBeenCalledExactlyOnceWith('Run it?')
  delete document.ariaNotify
})
