/*
 * Shows what to do when the local service can't be reached: open the install page, check again, or
 * copy the commands that install and start it. The service's state isn't known here, so the caller
 * decides when to show the guide and what checking again does. The install page opens through the
 * host bridge, while the contact page is an ordinary link.
 */
import { Check, Copy, Download } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { LinkButton } from '../../ui/LinkButton'
import type { useCopy } from '../../ui/useCopy'
import { tyvAddresses } from './addresses'
import { localInferenceMessages as messages } from './messages'
import { installCommand, serveCommand } from './shellCommands'

interface Props {
  /**
   * Shared by both command rows. Each compares the copied text with its own command, so the check
   * mark moves from one row to the other.
   */
  clipboard: ReturnType<typeof useCopy>
  onCheckAgain: () => void
}

/**
 * Looks for the word in any case, as in "Windows NT 10.0". There the shell commands are left out,
 * and the button to the install page remains.
 */
const isWindowsUserAgent = () => /windows/i.test(navigator.userAgent)

/** Explains how to install the local model service, while none is running. */
export function InstallGuide({ clipboard, onCheckAgain }: Props) {
  const { formatMessage } = useIntl()
  const { service, installPage, contactPage } = tyvAddresses()
  return (
    <section
      data-testid="tyv-install-guide"
      className="flex flex-col gap-3 rounded-lg border border-border-primary p-4 text-sm"
    >
      <h3 className="flex items-center gap-2 font-medium">
        <Download className="size-4 shrink-0" />
        {formatMessage(messages.tyvInstallTitle)}
      </h3>
      <p className="text-text-quiet">{formatMessage(messages.tyvInstallHint)}</p>
      <p>{formatMessage(messages.tyvServerOffline, { url: service })}</p>
      <div className="flex flex-wrap gap-2">
        <Button
          variant="outline"
          size="sm"
          onClick={() => void hostBridge.openExternal(installPage)}
        >
          {formatMessage(messages.tyvInstallGuide)} ↗
        </Button>
        <Button variant="outline" size="sm" onClick={onCheckAgain}>
          {formatMessage(messages.tyvRecheck)}
        </Button>
      </div>
      <p className="text-text-quiet text-xs">
        {formatMessage(messages.tyvPlatformSupport)}{' '}
        <LinkButton href={contactPage}>{formatMessage(messages.tyvContactUs)}</LinkButton>
      </p>
      {!isWindowsUserAgent() && (
        <dl className="grid grid-cols-[auto_1fr] items-center gap-x-3 gap-y-2">
          <CommandRow
            label={formatMessage(messages.tyvInstallCmd)}
            command={installCommand()}
            clipboard={clipboard}
          />
          <CommandRow
            label={formatMessage(messages.tyvStartCmd)}
            command={serveCommand}
            clipboard={clipboard}
          />
        </dl>
      )}
    </section>
  )
}

interface CommandRowProps extends Pick<Props, 'clipboard'> {
  /**
   * Also part of the copy button's accessible name, as the two buttons would otherwise sound the
   * same to a screen reader.
   */
  label: string
  command: string
}

/**
 * Returns a fragment, so that the term and its description are direct children of the two-column
 * grid. A wrapper element would take up a single cell and break the alignment.
 */
function CommandRow({ label, command, clipboard: { copied, copy } }: CommandRowProps) {
  const { formatMessage } = useIntl()
  const isCopied = copied === command
  return (
    <>
      <dt className="text-text-quiet">{label}</dt>
      <dd className="flex min-w-0 items-center gap-1 rounded-md bg-background-secondary pl-3">
        <code className="min-w-0 flex-1 py-1.5 font-mono text-xs [overflow-wrap:anywhere]">
          {command}
        </code>
        <Button
          variant="ghost"
          size="sm"
          shape="round"
          aria-label={`${formatMessage(isCopied ? messages.tyvCopied : messages.tyvCopyCommand)}: ${label}`}
          onClick={() => copy(command)}
        >
          {isCopied ? <Check /> : <Copy />}
        </Button>
      </dd>
    </>
  )
}
