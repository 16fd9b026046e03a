import { ArrowLeft } from 'lucide-react'
import { useEffect, useEffectEvent, useRef } from 'react'
import { useIntl } from 'react-intl'
import { useHostEvent } from '../../core/hooks/useHostEvent'
import { Button, type ButtonProps } from '../../ui/Button'
import { takeOverFocus } from '../../ui/takeOverFocus'
import { leaveScreen } from '../../ui/useUnsavedQuestion'
import { backButtonMessages as messages } from './messages'
import { useEscapeToClose } from './useEscapeToClose'

function goBack() {
  if (window.history.length > 1) window.history.back()
  else console.warn('No history to go back to')
}

const mouseBackButtons = [3, 4]
const onePressMs = 200
let pressedAt = Number.NEGATIVE_INFINITY

/** Some systems report one press of the mouse's back button through both page and host. */
function isNewPress() {
  const isNew = performance.now() - pressedAt > onePressMs
  if (isNew) pressedAt = performance.now()
  return isNew
}

type Props = Omit<ButtonProps, 'onClick'> & { onClick?: () => void; showText?: boolean }

/**
 * Goes back when clicked. The mouse's back button and Escape do the same while it is mounted. Takes
 * the focus if the element that had it is gone.
 */
export function BackButton({
  onClick = goBack,
  variant = 'secondary',
  showText = true,
  ...rest
}: Props) {
  const button = useRef<HTMLButtonElement>(null)
  const label = useIntl().formatMessage(messages.back)
  const onMouseBack = useEffectEvent(() => {
    if (isNewPress()) leaveScreen(() => onClick())
  })
  useEscapeToClose(() => onClick())
  useEffect(() => takeOverFocus(button.current), [])
  useHostEvent('mouse-back-button-clicked', () => onMouseBack())
  useEffect(() => {
    function onMouseUp(event: MouseEvent) {
      if (!mouseBackButtons.includes(event.button)) return
      event.preventDefault()
      onMouseBack()
    }
    document.addEventListener('mouseup', onMouseUp)
    return () => document.removeEventListener('mouseup', onMouseUp)
  }, [])

  return (
    <Button
      ref={button}
      variant={variant}
      aria-label={showText ? undefined : label}
      onClick={() => onClick()}
      {...rest}
    >
      <ArrowLeft />
      {showText && label}
    </Button>
  )
}
