/*
 * Signs in to the given server with an account and a password. Submitting hands `signIn` to
 * `useAttempt`, which ignores a second run while one is going and passes a failure, worded for the
 * user, to `onError`.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { TextField } from '../../../../ui/TextField'
import { aqoAccountMessages as messages } from '../messages'
import { SubmitButton } from './SubmitButton'
import { type OnError, useAttempt } from './useAttempt'

export function PasswordSignIn({ server, onError }: { server: string; onError: OnError }) {
  const { formatMessage } = useIntl()
  const [account, setAccount] = useState('')
  const [password, setPassword] = useState('')
  const { isRunning, run } = useAttempt(onError)

  const signIn = async () => {
    await hostBridge.aqoLogin({ server, account, password })
    // Reached only if the login resolves. A rejection skips it, so the typed password stays in the
    // field for another try.
    setPassword('')
  }
  return (
    <form
      className="flex flex-col gap-4"
      onSubmit={(event) => {
        // Keeps the browser from submitting the form itself, which would load a page.
        event.preventDefault()
        void run(signIn)
      }}
    >
      <TextField
        label={formatMessage(messages.accountLabel)}
        autoComplete="username"
        value={account}
        onChange={setAccount}
      />
      <TextField
        label={formatMessage(messages.passwordLabel)}
        type="password"
        autoComplete="current-password"
        value={password}
        onChange={setPassword}
      />
      <SubmitButton isRunning={isRunning} isReady={account !== '' && password !== ''} />
    </form>
  )
}
