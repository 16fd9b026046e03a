/*
 * Shows the connection in use and the buttons that fit it. On a site, the user can switch back or
 * log out. Off a site, logging out is still offered as long as a token is stored, with a hint that
 * explains it; without a token there are no buttons. Clicks are only passed on, and the parent
 * changes the settings.
 */
import { CircleCheck, LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { ExternalQemd } from '../../../../bridge/settings'
import { getPlatformMode } from '../../../core/session/platformMode'
import { Button } from '../../../ui/Button'
import { hoxAccountMessages as messages } from './messages'

interface Props {
  config: ExternalQemd
  /**
   * True only while logging out, not during the parent's other attempts.
   */
  isLoggingOut: boolean
  onSwitchBack: () => void
  onLogOut: () => void
}

/** Tells which agent new windows connect to, with buttons to leave a site. */
export function CurrentBackend({ config, isLoggingOut, onSwitchBack, onLogOut }: Props) {
  const { formatMessage } = useIntl()
  // `secret` outlives switching back, which merely turns the site off. Logging out is what empties
  // it.
  const { url, secret } = config
  const isOnSite = getPlatformMode(config) === 'hox'
  return (
    <div className="flex flex-col gap-2">
      <div className="flex flex-wrap items-center gap-2 text-sm">
        <p className="flex min-w-0 grow basis-72 items-center gap-2">
          {isOnSite && <CircleCheck aria-hidden className="size-4 shrink-0 text-text-success" />}
          <span className="min-w-0 [overflow-wrap:anywhere]">
            {isOnSite
              ? formatMessage(messages.currentEnabled, { url })
              : formatMessage(messages.currentLocal)}
          </span>
        </p>
        {isOnSite && (
          <Button variant="outline" size="sm" onClick={onSwitchBack}>
            {formatMessage(messages.disable)}
          </Button>
        )}
        {(isOnSite || secret) && (
          <Button variant="outline" size="sm" onClick={onLogOut}>
            {isLoggingOut && <LoaderCircle className="animate-spin" />}
            {formatMessage(isLoggingOut ? messages.loggingOut : messages.logout)}
          </Button>
        )}
      </div>
      {!isOnSite && secret && (
        <p className="text-text-quiet text-xs">{formatMessage(messages.logoutHint)}</p>
      )}
    </div>
  )
}
