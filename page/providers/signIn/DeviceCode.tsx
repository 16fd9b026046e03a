/*
 * Presents a verification link and a user code, with a button that copies the code. It holds no
 * sign-in state: SignInArea mounts it only while a sign-in is running and a code has arrived.
 */
import { Check } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { useCopy } from '../../ui/useCopy'
import { ExternalLink } from '../setup/ExternalLink'
import type { SignInMessages } from './messages'

interface Props {
  verificationUri: string
  /**
   * Copied exactly as shown; a click on the displayed code selects all of it.
   */
  userCode: string
  /**
   * Passed in so that the texts keep the message ids of the screen around SignInArea.
   */
  messages: SignInMessages
}

/** Shows the address and the code with which the user completes a sign-in. */
export function DeviceCode({ verificationUri, userCode, messages }: Props) {
  const { formatMessage } = useIntl()
  const { copied, copy } = useCopy()
  return (
    <div
      role="status"
      className="flex flex-col items-center gap-2 rounded-md border border-border-primary p-4 text-center text-sm"
    >
      <p className="[overflow-wrap:anywhere]">
        {formatMessage(messages.deviceCodeVisit)} <ExternalLink href={verificationUri} />{' '}
        {formatMessage(messages.deviceCodeAndEnter)}
      </p>
      <code className="select-all font-mono text-2xl tracking-widest">{userCode}</code>
      <Button variant="outline" size="xs" onClick={() => copy(userCode)}>
        {copied && <Check />}
        {formatMessage(messages.deviceCodeCopy)}
      </Button>
    </div>
  )
}
