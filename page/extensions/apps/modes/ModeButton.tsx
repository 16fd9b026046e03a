import type { ReactNode, Ref } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button, type ButtonProps } from '../../../ui/Button'

interface Props {
  label: MessageDescriptor
  /** Where it says more than the label. */
  title?: MessageDescriptor
  icon: ReactNode
  onClick: () => void
  size?: ButtonProps['size']
  ref?: Ref<HTMLButtonElement>
}

/** Shows an app in another way. */
export function ModeButton({ label, title = label, icon, onClick, size = 'xs', ref }: Props) {
  const { formatMessage } = useIntl()
  return (
    <Button
      ref={ref}
      variant="ghost"
      size={size}
      shape="round"
      className="no-drag"
      aria-label={formatMessage(label)}
      // A tooltip of the kit opens with the focus, and would take the first Escape for itself.
      title={formatMessage(title)}
      onClick={onClick}
    >
      {icon}
    </Button>
  )
}
