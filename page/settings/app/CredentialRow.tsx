import { LoaderCircle, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { ProviderCredential } from '../../../protocol/records/providers'
import { DeviceCode } from '../../providers/signIn/DeviceCode'
import { signInMessages } from '../../providers/signIn/messages'
import { useProviderDeviceCode } from '../../providers/signIn/useProviderDeviceCode'
import { Badge } from '../../ui/Badge'
import { Button } from '../../ui/Button'
import { TooltipWrapper } from '../../ui/TooltipWrapper'
import { authSettingsMessages as messages } from './messages'

interface Props {
  credential: ProviderCredential
  onSignIn: (providerId: string) => Promise<void>
  onDelete: () => void
}

export function CredentialRow({ credential, onSignIn, onDelete }: Props) {
  const { formatMessage, formatDate } = useIntl()
  const [isSigningIn, setIsSigningIn] = useState(false)
  const { configureProvider, expiresAt, status, storage } = credential
  const { deviceCode, clearDeviceCode } = useProviderDeviceCode(configureProvider ?? '')
  const isKnown = credential.hasSecret || credential.configured
  const deleteLabel = formatMessage(messages.deleteCredential)

  async function signIn(providerId: string) {
    clearDeviceCode()
    setIsSigningIn(true)
    await onSignIn(providerId)
    setIsSigningIn(false)
  }

  return (
    <li
      data-testid="auth-secret-row"
      className="flex flex-wrap items-center gap-2 py-3 first:pt-0 last:pb-0"
    >
      <div className="min-w-0 flex-1 basis-60">
        <p className="flex flex-wrap items-center gap-2 text-sm">
          {credential.providerDisplayName}
          <Badge>
            {formatMessage(
              storage === 'provider_cache'
                ? messages.storageProviderCache
                : messages.storageSecretStore,
            )}
          </Badge>
          {expiresAt && !Number.isNaN(Date.parse(expiresAt)) && (
            <Badge
              className={
                status === 'expired' ? 'bg-background-danger/20' : 'bg-background-success/30'
              }
            >
              {formatMessage(messages.expiresAt, {
                date: formatDate(expiresAt, { dateStyle: 'medium', timeStyle: 'short' }),
              })}
            </Badge>
          )}
        </p>
        <p className="mt-0.5 font-mono text-text-quiet text-xs [overflow-wrap:anywhere]">
          {credential.name}
        </p>
      </div>
      {credential.canConfigure && configureProvider && (
        <Button
          variant="outline"
          size="sm"
          disabled={isSigningIn}
          onClick={() => signIn(configureProvider)}
        >
          {isSigningIn && <LoaderCircle className="animate-spin" />}
          {formatMessage(isKnown ? messages.reauthorize : messages.signIn)}
        </Button>
      )}
      {credential.canDelete && (
        <TooltipWrapper tooltipContent={deleteLabel}>
          <Button
            variant="ghost"
            size="sm"
            shape="round"
            aria-label={deleteLabel}
            onClick={onDelete}
          >
            <Trash2 />
          </Button>
        </TooltipWrapper>
      )}
      {isSigningIn && deviceCode && (
        <div className="basis-full">
          <DeviceCode {...deviceCode} messages={signInMessages} />
        </div>
      )}
    </li>
  )
}
