import { useRef } from 'react'
import { Button, type ButtonProps } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { isRepeatedClick } from '../../ui/isRepeatedClick'
import { showRest } from './showRest'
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
      aria-disabled={!isStill || undefined}
      className={cn('scroll-my-6', className)}
      onClick={(event) => {
        const { currentTarget, timeStamp } = event
        const question = currentTarget.closest('[data-question], [role=dialog]')
        const isFirst = !isRepeatedClick(event)
        const isMeant = wasStillAt(timeStamp) && (isFirst || beganTooSoon.current)
        if (isFirst || isMeant) beganTooSoon.current = !isMeant
        if (isMeant && (refuses || !question || !showRest(question))) return onClick?.(event)
        event.preventDefault()
        // Enter in a field of a long form clicks the button while it is out of view.
        currentTarget.scrollIntoView({ block: 'nearest' })
      }}
      {...rest}
    />
  )
}
