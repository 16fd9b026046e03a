import { LogIn } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { authenticateProvider } from '../../core/providers/providerConfig'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { Button } from '../../ui/Button'
import { DeviceCode } from './DeviceCode'
import { type SignInMessages, signInMessages } from './messages'
import { useProviderDeviceCode } from './useProviderDeviceCode'

interface Props {
  provider: ProviderRecord
  /** Runs before the sign-in, for example to save the server's address. */
  prepare?: () => Promise<void>
  /** Called even after the component has unmounted, as a sign-in may take minutes. */
  onSignedIn: () => Promise<void> | void
  onError: (error: unknown) => void
  /** The same texts with the message ids of another screen. */
  messages?: SignInMessages
}

/** Signs in through the backend, which may ask the user to enter a code in the browser. */
export function SignInArea({
  provider: { name, metadata },
  prepare,
  onSignedIn,
  onError,
  messages = signInMessages,
}: Props) {
  const { formatMessage } = useIntl()
  const [isSigningIn, setIsSigningIn] = useState(false)
  const { deviceCode, clearDeviceCode } = useProviderDeviceCode(name)
  const takesCode = metadata.config_keys.some((key) => key.device_code_flow)

  async function signIn() {
    setIsSigningIn(true)
    clearDeviceCode()
    try {
      await prepare?.()
      await authenticateProvider(name).finally(clearDeviceCode)
      await onSignedIn()
    } catch (error) {
      onError(error)
    } finally {
      setIsSigningIn(false)
    }
  }

  return (
    <div className="flex flex-col gap-3">
      <Button size="lg" className="w-full" disabled={isSigningIn} onClick={signIn}>
        <LogIn />
        {isSigningIn
          ? formatMessage(messages.signingIn)
          : formatMessage(messages.signInWith, { providerName: metadata.display_name })}
      </Button>
      {takesCode && isSigningIn && deviceCode ? (
        <DeviceCode {...deviceCode} messages={messages} />
      ) : (
        <p className="text-center text-text-quiet text-xs">
          {formatMessage(takesCode ? messages.deviceCodeFlowHint : messages.browserWindowOpen)}
        </p>
      )}
    </div>
  )
}
