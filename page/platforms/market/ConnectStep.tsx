import * as buildSettings from '../../../bridge/buildSettings'
import type { AqoStatus } from '../../../bridge/records/aqo'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { AccountCard } from './AccountCard'
import type { MarketAccess } from './askMarket'
import type { MarketProgress } from './connectMarket'
import { HoxToolkitCard } from './HoxToolkitCard'
import { MarketError } from './MarketError'
import { ProgressPanel } from './ProgressPanel'
import { TokenSection } from './TokenSection'

/** Input fields of the skill market. */
export interface MarketFields {
  /** Undefined until the user types one; then the server of the sign-in is used. */
  serverUrl?: string
  token: string
}

interface Props {
  status: AqoStatus | null
  fields: MarketFields
  onFieldsChange: (fields: MarketFields) => void
  isBusy: boolean
  progress?: MarketProgress
  connect: (access: MarketAccess) => Promise<void>
  error?: string
  onError: (error?: string) => void
  onClose: () => void
}

/** Connects to the platform with the user's account or with a token. */
export function ConnectStep(props: Props) {
  const { status, fields, onFieldsChange, isBusy, progress, connect, error, onError, onClose } =
    props
  const signedInServer = status?.loggedIn ? status.server : ''
  const serverUrl = fields.serverUrl ?? (signedInServer || buildSettings.platformUrl)

  function connectAccount() {
    onFieldsChange({ serverUrl: signedInServer, token: '' })
    void connect({ serverUrl: signedInServer })
  }

  return (
    <ScrollingFields>
      <AccountCard status={status} isBusy={isBusy} onConnect={connectAccount} onClose={onClose} />
      <MarketError error={error} />
      {progress && <ProgressPanel progress={progress} />}
      <TokenSection
        serverUrl={serverUrl}
        token={fields.token}
        onChange={(change) => onFieldsChange({ ...fields, ...change })}
        isBusy={isBusy}
        onConnect={connect}
        onError={onError}
      />
      <HoxToolkitCard serverUrl={serverUrl} onError={onError} />
    </ScrollingFields>
  )
}
