/*
 * Shows a line of text beside a lock, which screen readers skip. Without `message` the text says
 * that keys are kept in the keychain.
 */
import { Lock } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { secureStorageNoticeMessages as messages } from './messages'

export function SecureStorageNotice({
  className,
  message,
}: {
  className?: string
  message?: string
}) {
  const { formatMessage } = useIntl()
  return (
    <p className={cn('flex items-center gap-2 text-sm text-text-quiet', className)}>
      <Lock className="size-4 shrink-0" aria-hidden />
      {message ?? formatMessage(messages.defaultMessage)}
    </p>
  )
}
