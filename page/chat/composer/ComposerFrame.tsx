import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { playOnce } from '../../ui/playOnce'
import { composerFrameMessages } from './messages'

/** Frame around the composer, with the AI disclaimer below. */
export function ComposerFrame({
  className,
  children,
}: {
  className?: string
  children: ReactNode
}) {
  const { formatMessage } = useIntl()
  return (
    <div className={className} {...playOnce}>
      <div className="rounded-2xl border border-border-primary bg-background-primary shadow-sm transition-colors focus-within:border-border-tertiary dark:border-border-secondary">
        {children}
      </div>
      <p
        data-testid="chat-ai-disclaimer"
        className="select-none py-2 text-center text-muted text-xs"
      >
        {formatMessage(composerFrameMessages.aiDisclaimer)}
      </p>
    </div>
  )
}
