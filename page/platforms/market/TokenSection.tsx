/*
 * A collapsible form that takes a server address and a token, checks the form of both locally and
 * hands them to `onConnect`. The field values live in the parent: each edit goes out through
 * `onChange` and comes back as props. Faults in the input go to `onError`, whereas a failure to
 * open the token page is shown as a toast.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import { getErrorMessage } from '../../core/errors'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { TextField } from '../../ui/TextField'
import { showErrorToast } from '../../ui/toasts/showToast'
import { aqoOrigin } from '../adapters/serverAddress'
import type { MarketAccess } from './askMarket'
import { aqoMarketMessages as messages } from './messages'
import { findTokenFault, isWebAddress } from './tokenFaults'

interface Props {
  serverUrl: string
  token: string
  /**
   * Carries just the field that was edited, so the parent has to merge it into the values it
   * holds.
   */
  onChange: (change: { serverUrl: string } | { token: string }) => void
  isBusy: boolean
  onConnect: (access: MarketAccess) => void
  onError: (error?: string) => void
}

/** Connects with a pasted token, for users who aren't signed in here. */
export function TokenSection(props: Props) {
  const { serverUrl, token, onChange, isBusy, onConnect, onError } = props
  const { formatMessage } = useIntl()
  // Fixed at the first render, so the section starts open when a token is already there. If it
  // followed the current `token`, clearing the field would fold the section up while the user is
  // still typing.
  const [wasFilled] = useState(token !== '')

  function connect() {
    // Only this copy is trimmed; the fields keep what was typed. `findTokenFault` matches the
    // whole string, so a space pasted along with the token would otherwise be reported as a fault.
    const access = { serverUrl: serverUrl.trim(), token: token.trim() }
    if (!isWebAddress(access.serverUrl)) {
      onError(`${formatMessage(messages.serverUrlLabel)}: invalid URL`)
      return
    }
    const fault = findTokenFault(access.token)
    if (fault) onError(formatMessage(fault))
    else onConnect(access)
  }

  async function openTokenPage() {
    try {
      // The address has not been checked at this point, so `aqoOrigin` stands inside the `try` too
      // and anything it throws ends in the toast.
      await hostBridge.openExternal(`${aqoOrigin(serverUrl)}/profile.php`)
    } catch (error) {
      showErrorToast({ title: formatMessage(messages.generateToken), msg: getErrorMessage(error) })
    }
  }

  return (
    <details data-testid="aqo-advanced-token" open={wasFilled} className="text-sm">
      <summary className="w-fit cursor-pointer rounded-sm">
        {formatMessage(messages.advancedTokenSummary)}
      </summary>
      <form
        className="mt-4 flex flex-col gap-4"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page.
          event.preventDefault()
          // A form can also be submitted with Enter, so the state is tested here as well as on the
          // button.
          if (!isBusy && token.trim()) connect()
        }}
      >
        <TextField
          data-testid="aqo-server-url"
          label={formatMessage(messages.serverUrlLabel)}
          placeholder={buildSettings.platformUrl}
          inputMode="url"
          value={serverUrl}
          onChange={(serverUrl) => onChange({ serverUrl })}
        />
        <TextField
          data-testid="aqo-token"
          type="password"
          label={formatMessage(messages.tokenLabel)}
          hint={messages.tokenHint}
          placeholder="aqo_…"
          value={token}
          onChange={(token) => onChange({ token })}
        />
        <div className="flex flex-wrap gap-2">
          <BusyButton type="submit" size="sm" isBusy={isBusy} disabled={!token.trim()}>
            {formatMessage(isBusy ? messages.refreshing : messages.fetchCatalog)}
          </BusyButton>
          <Button variant="outline" size="sm" onClick={openTokenPage}>
            {formatMessage(messages.generateToken)}
          </Button>
        </div>
      </form>
    </details>
  )
}
