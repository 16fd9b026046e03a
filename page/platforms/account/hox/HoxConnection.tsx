/*
 * Edits the connection to a Hox site and runs the attempts to connect, switch back or log out. The
 * fields show the typed values laid over the stored ones. Each button passes an attempt to `run`,
 * which calls it with these fields and keeps its outcome for `OutcomeLine`. While an attempt runs,
 * the whole fieldset is disabled, and afterwards the focus returns.
 */
import { LoaderCircle } from 'lucide-react'
import { type FormEvent, useEffect, useRef, useState } from 'react'
import { type IntlShape, useIntl } from 'react-intl'
import type { ExternalQemd } from '../../../../bridge/settings'
import { getErrorMessage } from '../../../core/errors'
import { Button } from '../../../ui/Button'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../../ui/Tabs'
import { TextField } from '../../../ui/TextField'
import { takeOverFocus } from '../../../ui/takeOverFocus'
import { CurrentBackend } from './CurrentBackend'
import {
  type ConnectionFields,
  connectByPassword,
  connectByToken,
  logOut,
  type Outcome,
  switchBack,
} from './connectAndLogOut'
import { toSiteAddress } from './knownSite'
import { hoxAccountMessages as messages } from './messages'
import { OutcomeLine } from './OutcomeLine'
import { SiteFinder } from './SiteFinder'

/**
 * Common form of all actions, so that `run` can treat them alike. They are also compared by
 * identity to tell which one is running.
 */
type Attempt = (fields: ConnectionFields, intl: IntlShape) => Promise<Outcome>

/**
 * Defined once outside the component, since `running === leave` and `attempt !== goBack` need the
 * same function on every render.
 */
const goBack: Attempt = (_fields, intl) => switchBack(intl)
const leave: Attempt = (_fields, intl) => logOut(intl)

interface Props {
  /** The stored connection. */
  config: ExternalQemd
  /** Site address to suggest to a user who has none yet. */
  preset: string
}

export function HoxConnection({ config, preset }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  // Holds only the fields that the user has edited. An emptied field counts as edited: its ''
  // hides the stored value, whereas a missing key lets it through.
  const [typed, setTyped] = useState<Partial<ConnectionFields>>({})
  // The attempt in progress, undefined when idle. It decides which button shows the spinner.
  const [running, setRunning] = useState<Attempt>()
  const [outcome, setOutcome] = useState<Outcome>()
  const form = useRef<HTMLFieldSetElement>(null)
  /**
   * The pressed button. The attempt disables it, and afterwards it gets back the focus, or the first
   * field if the button has disappeared.
   */
  const pressed = useRef<Element>(null)
  useEffect(() => {
    // Does nothing during an attempt, nor after the first render, when no button has been pressed
    // yet.
    if (running || !(pressed.current instanceof HTMLElement)) return
    takeOverFocus(
      pressed.current.isConnected ? pressed.current : form.current?.querySelector('input'),
    )
  }, [running])

  const siteUrl = toSiteAddress(config.url) || preset
  // Spaces around the address don't make it another site, but an emptied address does.
  const isOtherSite = typed.url !== undefined && typed.url.trim() !== siteUrl
  const known = isOtherSite ? undefined : config
  // `typed` comes last so that edits win. Account and password aren't part of the stored settings
  // and start empty.
  const fields: ConnectionFields = {
    url: siteUrl,
    secret: known?.secret ?? '',
    workingDir: known?.workingDir ?? '',
    certFingerprint: known?.certFingerprint ?? '',
    account: '',
    password: '',
    ...typed,
  }
  const bind = (name: keyof ConnectionFields) => ({
    value: fields[name],
    // Updates from the latest state, so that changes to several fields in a row don't overwrite
    // each other.
    onChange: (text: string) => setTyped((others) => ({ ...others, [name]: text })),
  })

  // Relies on the disabled fieldset to keep a second attempt from starting.
  async function run(attempt: Attempt) {
    // Must be read before `setRunning`, as disabling the fieldset can take the focus away from the
    // button.
    pressed.current = document.activeElement
    // Wrapped in a function because React would call a bare function as an updater and store its
    // result.
    setRunning(() => attempt)
    setOutcome(undefined)
    try {
      const result = await attempt(fields, intl)
      setOutcome(result)
      // Clears the typed values to show the stored ones, which switching back doesn't change.
      if (result.kind !== 'refused' && attempt !== goBack) setTyped({})
    } catch (error) {
      // Attempts return the refusals they foresee; what they throw, such as a failed host call,
      // ends up here. The typed values stay for another try.
      setOutcome({ kind: 'refused', text: getErrorMessage(error) })
    }
    // Comes after both outcomes, since it enables the fields again and triggers the effect that
    // restores the focus.
    setRunning(undefined)
  }
  const submit = (attempt: Attempt) => (event: FormEvent) => {
    event.preventDefault()
    void run(attempt)
  }

  return (
    <fieldset ref={form} disabled={running !== undefined} className="flex min-w-0 flex-col gap-5">
      <CurrentBackend
        config={config}
        isLoggingOut={running === leave}
        onSwitchBack={() => run(goBack)}
        onLogOut={() => run(leave)}
      />
      <div className="flex flex-col gap-2">
        <TextField
          label={formatMessage(messages.siteUrl)}
          placeholder="http://hox.example:8098"
          hint={messages.siteUrlHelp}
          inputMode="url"
          {...bind('url')}
        />
        <SiteFinder onPick={bind('url').onChange} />
      </div>
      <Tabs defaultValue="account" className="flex flex-col gap-4">
        <TabsList>
          <TabsTrigger value="account">{formatMessage(messages.modeAccount)}</TabsTrigger>
          <TabsTrigger value="secret">{formatMessage(messages.modeSecret)}</TabsTrigger>
        </TabsList>
        <TabsContent value="account" asChild>
          <form className="flex flex-col gap-4" onSubmit={submit(connectByPassword)}>
            <TextField
              label={formatMessage(messages.account)}
              autoComplete="username"
              {...bind('account')}
            />
            <TextField
              label={formatMessage(messages.password)}
              type="password"
              autoComplete="current-password"
              {...bind('password')}
            />
            <Button type="submit" className="self-start">
              {running === connectByPassword && <LoaderCircle className="animate-spin" />}
              {formatMessage(
                running === connectByPassword ? messages.connecting : messages.connect,
              )}
            </Button>
          </form>
        </TabsContent>
        <TabsContent value="secret" asChild>
          <form className="flex flex-col gap-4" onSubmit={submit(connectByToken)}>
            <TextField
              label={formatMessage(messages.secret)}
              type="password"
              hint={messages.secretHelp}
              {...bind('secret')}
            />
            <TextField
              label={formatMessage(messages.workdir)}
              placeholder="/workspace"
              hint={messages.workdirHelp}
              {...bind('workingDir')}
            />
            <TextField
              label={formatMessage(messages.fingerprint)}
              placeholder="AA:BB:CC:… 或 sha256/base64"
              hint={messages.fingerprintHelp}
              {...bind('certFingerprint')}
            />
            <Button type="submit" className="self-start" disabled={!fields.secret.trim()}>
              {running === connectByToken && <LoaderCircle className="animate-spin" />}
              {formatMessage(running === connectByToken ? messages.saving : messages.save)}
            </Button>
          </form>
        </TabsContent>
      </Tabs>
      {outcome && <OutcomeLine outcome={outcome} />}
      <p className="rounded-md bg-background-secondary px-3 py-2 text-text-quiet text-xs">
        <strong className="font-medium">Note:</strong> {formatMessage(messages.restartNote)}
      </p>
    </fieldset>
  )
}
