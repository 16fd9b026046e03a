import type { ReactNode, Ref } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button, type ButtonProps } from '../../../ui/Button'

interface Props {
  label: MessageDescriptor
  /** Tooltip, when it should say more than the label. */
  title?: MessageDescriptor
  icon: ReactNode
  onClick: () => void
  size?: ButtonProps['size']
  ref?: Ref<HTMLButtonElement>
}

/** Button that switches an app's display mode. */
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
      // A native tooltip: our own opens on focus and would swallow the first Escape.
      title={formatMessage(title)}
      onClick={onClick}
    >
      {icon}
    </Button>
  )
}
