import { useRef } from 'react'
import { Button, type ButtonProps } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { isRepeatedClick } from '../../ui/isRepeatedClick'
import { findQuestion, repeatQuestion } from './questions'
import { showRest } from './showRest'
import { findUncovered } from './standstill'
import { useStandstill } from './useStandstill'

interface Props extends Omit<ButtonProps, 'ref'> {
  /** Marks the button that says no. It works before all that would run was in view. */
  refuses?: boolean
}

/**
 * Button that answers a consent question. Attackers can time and move such questions to catch a
 * click, so a click counts only when the button has stayed in view and in place for a moment. The
 * button never looks disabled, to avoid flicker.
 */
export function AnswerButton({ refuses = false, className, onClick, ...rest }: Props) {
  const button = useRef<HTMLButtonElement>(null)
  const { isStill, wasStillAt } = useStandstill(button)
  /** Whether fast clicks began on this button, but too soon. Then a later one of them may answer. */
  const beganTooSoon = useRef(false)
  return (
    <Button
      ref={button}
      // Not `aria-disabled`: the button would be read as unavailable before it is in view.
      data-ready={isStill}
      className={cn('scroll-my-6', className)}
      onClick={(event) => {
        const { currentTarget, timeStamp } = event
        const question = findQuestion(currentTarget)
        const isFirst = !isRepeatedClick(event)
        const isMeant = wasStillAt(timeStamp) && (isFirst || beganTooSoon.current)
        if (isFirst || isMeant) beganTooSoon.current = !isMeant
        const mayShowRest = !refuses && (isMeant || !findUncovered(currentTarget))
        const hasRest = question !== null && mayShowRest && showRest(question)
        if (isMeant && !hasRest) return onClick?.(event)
        event.preventDefault()
        if (question && isFirst) repeatQuestion(question)
        // Enter in a field of a long form clicks the button while it is out of view.
        if (!hasRest) currentTarget.scrollIntoView({ block: 'nearest' })
      }}
      {...rest}
    />
  )
}
