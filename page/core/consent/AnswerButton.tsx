import { useRef } from 'react'
import { Button, type ButtonProps } from '../../ui/Button'
import { isRepeatedClick } from '../../ui/isRepeatedClick'
import { scrollToRest } from './scrollToRest'
import { useStandstill } from './useStandstill'

interface Props extends Omit<ButtonProps, 'ref'> {
  /** Marks the button that says no. It works without scrolling through all that would run. */
  refuses?: boolean
}

/**
 * Button that answers a consent question. Attackers can time and move such questions to catch a
 * click, so a click counts only when the button has stayed in view and in place for a moment. The
 * button never looks disabled, to avoid flicker.
 */
export function AnswerButton({ refuses = false, onClick, ...rest }: Props) {
  const button = useRef<HTMLButtonElement>(null)
  const { isStill, wasSeenAt } = useStandstill(button)
  return (
    <Button
      ref={button}
      aria-disabled={!isStill || undefined}
      onClick={(event) => {
        const isMeant = wasSeenAt(event.timeStamp) && !isRepeatedClick(event)
        const dialog = event.currentTarget.closest('[role=dialog]')
        if (isMeant && (refuses || !dialog || !scrollToRest(dialog))) onClick?.(event)
        else event.preventDefault()
      }}
      {...rest}
    />
  )
}
