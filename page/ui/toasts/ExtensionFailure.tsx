import { useIntl } from 'react-intl'
import { Button } from '../Button'
import { AskAgentButton, type useAgentHelp } from './askAgent'
import { classifyExtensionError, type ExtensionErrorKind } from './extensionErrors'
import { groupedExtensionLoadingToastMessages as messages } from './messages'

const reasons = {
  timeout: messages.reasonTimeout,
  unreachable: messages.reasonUnreachable,
  auth: messages.reasonAuth,
  server: messages.reasonServer,
  missing: messages.reasonMissing,
} satisfies Record<ExtensionErrorKind, unknown>

interface Props {
  error: string
  recoverHints?: string
  help: ReturnType<typeof useAgentHelp>
  copied: boolean
  onCopy: () => void
}

/** Short reason why an extension failed to load, with a button that copies the full error. */
export function ExtensionFailure({ error, recoverHints, help, copied, onCopy }: Props) {
  const { formatMessage } = useIntl()
  const { kind, status = 500, host } = classifyExtensionError(error)
  const reason = formatMessage(kind ? reasons[kind] : messages.failedToAddExtension, { status })
  return (
    <div className="mt-1 flex items-center justify-between gap-3 pl-4 text-xs">
      <span className="min-w-0 break-words opacity-80">
        {host ? `${reason} · ${host}` : reason}
      </span>
      <span className="flex gap-2">
        {help && recoverHints && (
          <AskAgentButton
            prompt={recoverHints}
            help={help}
            size="xs"
            className="text-xs"
            label={formatMessage(messages.askQem)}
            askingLabel={formatMessage(messages.askQemPending)}
          />
        )}
        <Button variant="secondary" size="xs" className="text-xs" onClick={onCopy}>
          {formatMessage(copied ? messages.copied : messages.copyError)}
        </Button>
      </span>
    </div>
  )
}
