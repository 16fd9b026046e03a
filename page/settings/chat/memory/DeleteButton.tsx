import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { memoryPanelMessages as messages } from './messages'

interface Props {
  label: ReactNode
  'aria-describedby'?: string
  armKey: string
  /** Key of the button that waits for its second click; at most one does. */
  armedKey: string | undefined
  onArm: (key: string | undefined) => void
  onDelete: () => Promise<boolean>
}

/** Deletes on the second click. A double click counts as one. */
export function DeleteButton({ label, armKey, armedKey, onArm, onDelete, ...rest }: Props) {
  const { formatMessage } = useIntl()
  const isArmed = armKey === armedKey

  async function click() {
    if (!isArmed) onArm(armKey)
    else if (await onDelete()) onArm(undefined)
  }
  return (
    <button
      type="button"
      onClick={click}
      className={cn(
        'flex cursor-pointer items-center gap-1.5 text-text-quiet text-xs hover:text-text-danger',
        isArmed && 'text-text-danger',
      )}
      {...rest}
    >
      {isArmed ? formatMessage(messages.confirmDelete) : label}
    </button>
  )
}
