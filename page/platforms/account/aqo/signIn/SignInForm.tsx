/*
 * Offers three ways to sign in to one server, as tabs under a shared address field. The parent
 * owns the address, and each tab receives it as a prop. The error is kept here: every tab reports
 * to `setError`, and the text appears in one line below the tabs. The password and SMS forms stay
 * mounted while hidden, but the WeChat tab doesn't, so its code is requested when the tab opens
 * and its polling stops when the tab closes.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import * as buildSettings from '../../../../../bridge/buildSettings'
import { Button } from '../../../../ui/Button'
import { Card } from '../../../../ui/Card'
import { ErrorText } from '../../../../ui/ErrorText'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../../../ui/Tabs'
import { TextField } from '../../../../ui/TextField'
import { bringIntoView } from '../../../bringIntoView'
import { Warning } from '../../Warning'
import { openPage, toOrigin } from '../aqoLinks'
import { aqoAccountMessages as messages } from '../messages'
import { PasswordSignIn } from './PasswordSignIn'
import { SmsSignIn } from './SmsSignIn'
import { WxSignIn } from './WxSignIn'

interface Props {
  /**
   * The address as typed, so it may be empty or incomplete.
   */
  server: string
  onServerChange: (server: string) => void
  /** True when the last sign-in has expired. */
  hasExpired: boolean
}

export function SignInForm({ server, onServerChange, hasExpired }: Props) {
  const { formatMessage } = useIntl()
  // Undefined while there is nothing to report, which hides the line. Since the tabs share it,
  // changing tabs clears it; otherwise a refused password would seem to concern the SMS form.
  const [error, setError] = useState<string>()
  return (
    <Card className="px-4">
      <h3 className="font-medium">{formatMessage(messages.loginTitle)}</h3>
      {hasExpired && <Warning>{formatMessage(messages.needRelogin)}</Warning>}
      <TextField
        label={formatMessage(messages.serverLabel)}
        placeholder={buildSettings.platformUrl}
        inputMode="url"
        value={server}
        onChange={onServerChange}
      />
      <Tabs
        defaultValue="pass"
        className="flex flex-col gap-4"
        onValueChange={() => setError(undefined)}
      >
        <TabsList>
          <TabsTrigger value="pass">{formatMessage(messages.modePass)}</TabsTrigger>
          <TabsTrigger value="sms">{formatMessage(messages.modeSms)}</TabsTrigger>
          <TabsTrigger value="wx">{formatMessage(messages.modeWx)}</TabsTrigger>
        </TabsList>
        {/* `forceMount` keeps the typed text while another tab is shown. */}
        <TabsContent value="pass" forceMount className="data-[state=inactive]:hidden">
          <PasswordSignIn server={server} onError={setError} />
        </TabsContent>
        <TabsContent value="sms" forceMount className="data-[state=inactive]:hidden">
          <SmsSignIn server={server} onError={setError} />
        </TabsContent>
        <TabsContent value="wx">
          <WxSignIn server={server} onError={setError} />
        </TabsContent>
      </Tabs>
      {error && <ErrorText ref={bringIntoView}>{error}</ErrorText>}
      <Button
        variant="link"
        size="sm"
        className="self-start px-0!"
        onClick={() => openPage(`${toOrigin(server)}/register?from=qem`)}
      >
        {formatMessage(messages.registerLink)}
      </Button>
    </Card>
  )
}
