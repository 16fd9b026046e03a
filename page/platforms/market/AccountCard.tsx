import { LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useNavigate } from 'react-router'
import type { AqoStatus } from '../../../bridge/records/aqo'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { aqoHostLabel } from '../adapters/serverAddress'
import { aqoMarketMessages as messages } from './messages'

interface Props {
  /** Null while loading. */
  status: AqoStatus | null
  isBusy: boolean
  onConnect: () => void
  onClose: () => void
}

export function AccountCard({ status, isBusy, onConnect, onClose }: Props) {
  const { formatMessage } = useIntl()
  return (
    <section
      data-testid="aqo-account-card"
      className="flex flex-col items-start gap-3 rounded-lg border border-border-primary p-4 text-sm"
    >
      <div className="flex flex-col gap-1">
        <h3 className="font-medium">{formatMessage(messages.accountSectionTitle)}</h3>
        <p className="text-text-quiet">{formatMessage(messages.accountSectionDesc)}</p>
      </div>
      {status?.loggedIn ? (
        <SignedIn {...status} isBusy={isBusy} onConnect={onConnect} />
      ) : (
        <GoToLogin isDisabled={!status} onClose={onClose} />
      )}
    </section>
  )
}

function SignedIn({
  user,
  server,
  isBusy,
  onConnect,
}: AqoStatus & Pick<Props, 'isBusy' | 'onConnect'>) {
  const { formatMessage } = useIntl()
  const name = user?.name || user?.account || '—'
  return (
    <>
      <p>{formatMessage(messages.loggedInAs, { name, server: aqoHostLabel(server) })}</p>
      <BusyButton
        size="sm"
        data-testid="aqo-connect-with-account"
        isBusy={isBusy}
        onClick={onConnect}
      >
        {isBusy && <LoaderCircle className="animate-spin" />}
        {formatMessage(isBusy ? messages.refreshing : messages.connectWithSession)}
      </BusyButton>
    </>
  )
}

function GoToLogin({ isDisabled, onClose }: { isDisabled: boolean; onClose: () => void }) {
  const { formatMessage } = useIntl()
  const navigate = useNavigate()
  return (
    <Button
      size="sm"
      data-testid="aqo-go-login"
      disabled={isDisabled}
      onClick={() => {
        onClose()
        navigate('/account')
      }}
    >
      {formatMessage(messages.goLogin)}
    </Button>
  )
}
