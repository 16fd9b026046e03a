import { Fragment, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { toast } from 'react-toastify'
import { useAqoStatus } from '../../../core/aqo/useAqoStatus'
import { Button } from '../../../ui/Button'
import { Card } from '../../../ui/Card'
import { TitledCard } from '../../../ui/TitledCard'
import { bringIntoView } from '../../bringIntoView'
import { useAqoBackend } from '../../useAqoBackend'
import { Warning } from '../Warning'
import { AqoContributeCard } from './cards/AqoContributeCard'
import { AqoEcosystemStrip } from './cards/AqoEcosystemStrip'
import { AqoInviteCard } from './cards/AqoInviteCard'
import { AqoWatchCard } from './cards/AqoWatchCard'
import { IdentityPanel, logoutToastId } from './identity/IdentityPanel'
import { JoinPitch } from './JoinPitch'
import { aqoAccountMessages as messages } from './messages'
import { PlaintextTokenBox } from './PlaintextTokenBox'
import { SignInForm } from './signIn/SignInForm'
import { rememberServer, suggestServer } from './signIn/suggestServer'

/** The user's account on the Aqo platform: the sign-in form, and then what the platform offers. */
export function AqoAccountSection() {
  const { formatMessage } = useIntl()
  const status = useAqoStatus()
  const isAqoBackend = useAqoBackend()
  const [typedServer, setTypedServer] = useState<string>()
  const signedInServer = status?.loggedIn ? status.server : ''
  useEffect(() => {
    if (signedInServer) rememberServer(signedInServer)
  }, [signedInServer])
  const identity = useRef<HTMLDivElement>(null)
  /** Only a new sign-in scrolls to the account, not a page that opens with the user signed in. */
  const hasShownForm = useRef(false)
  const isSignedIn = status?.loggedIn
  useEffect(() => {
    if (isSignedIn && hasShownForm.current) {
      toast.dismiss(logoutToastId)
      bringIntoView(identity.current)
    }
    hasShownForm.current = isSignedIn === false
  }, [isSignedIn])
  if (!status) return null

  const { loggedIn, cliAvailable, legacyPlaintextToken, user } = status
  const server = typedServer ?? (status.server || suggestServer())
  const shownServer = status.server || server
  return (
    <div className="flex flex-col gap-4">
      <TitledCard
        title={formatMessage(messages.title)}
        description={formatMessage(messages.description)}
      >
        <AqoEcosystemStrip server={shownServer} loggedIn={loggedIn} />
      </TitledCard>
      {loggedIn ? (
        // A `key` for each user, so that nothing loaded for one is shown to the next.
        <Fragment key={user?.id}>
          {user && (
            <div ref={identity} className="scroll-mt-16">
              <IdentityPanel status={status} user={user} />
            </div>
          )}
          <LocationRow />
          <AqoContributeCard />
          <AqoWatchCard />
        </Fragment>
      ) : (
        <>
          <AqoInviteCard server={shownServer} />
          {!cliAvailable && <Warning>{formatMessage(messages.errCli)}</Warning>}
          {legacyPlaintextToken && isAqoBackend && (
            <PlaintextTokenBox
              server={legacyPlaintextToken.server || server}
              isCliAvailable={cliAvailable}
            />
          )}
          <SignInForm
            server={server}
            onServerChange={setTypedServer}
            hasExpired={status.needRelogin}
          />
          <JoinPitch server={server} />
        </>
      )}
    </div>
  )
}

function LocationRow() {
  const { formatMessage } = useIntl()
  return (
    <Card className="items-start gap-1 px-4 text-sm">
      <h3 className="font-medium text-base">{formatMessage(messages.locationTitle)}</h3>
      <p className="text-text-quiet">{formatMessage(messages.locationHint)}</p>
      <Button
        variant="link"
        size="sm"
        className="px-0!"
        onClick={() => void hostBridge.openLocationSettings()}
      >
        {formatMessage(messages.locationOpen)}
      </Button>
    </Card>
  )
}
