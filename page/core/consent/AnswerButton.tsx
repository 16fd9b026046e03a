import { useRef } from 'react'
import { Button, type ButtonProps } from '../../ui/Button'
import { isRepeatedClick } from '../../ui/isRepeatedClick'
import { showRest } from './showRest'
import { useStandstill } from './useStandstill'

interface Props extends Omit<ButtonProps, 'ref'> {
  /** Says no, for which nobody has to read all that would run. */
  refuses?: boolean
}

/**
 * Answers a question of consent. Strangers can time and move such questions, so a click counts only
 * when the user can have seen what it hits. The button looks usable all along, so nothing flickers.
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
        if (isMeant && (refuses || !dialog || !showRest(dialog))) onClick?.(event)
        else event.preventDefault()
      }}
      {...rest}
    />
  )
}
