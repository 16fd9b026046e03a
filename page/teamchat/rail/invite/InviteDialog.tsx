/*
 * Shows the invitation held by `useInvitation` and keeps no state of its own. The first form takes
 * the phone number, plus a captcha once one is demanded, and sends the code. A successful send
 * sets `sent`, which brings up the second form for entering that code. Both forms share one
 * `isWorking` flag, so neither can be submitted by its button while the other's request runs, and
 * one error line at the bottom serves both.
 */
import type { FormEvent } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { Dialog, DialogContent, DialogDescription, DialogTitle } from '../../../ui/Dialog'
import { ErrorText } from '../../../ui/ErrorText'
import { Input } from '../../../ui/Input'
import { openAqoPage } from '../../openAqoPage'
import { colabInviteMessages as messages } from './messages'
import type { Invitation } from './useInvitation'

interface Props {
  isOpen: boolean
  /**
   * Called when the dialog asks to close, never for a request to open; the parent has to change
   * `isOpen` itself.
   */
  onClose: () => void
  invitation: Invitation
}

/**
 * Adapts an async action to a form. Without `preventDefault` the browser would submit the form and
 * reload the page. The promise can be dropped because `send` and `confirm` report failed requests
 * through `error`.
 */
const onSubmit = (act: () => Promise<void>) => (event: FormEvent) => {
  event.preventDefault()
  void act()
}

export function InviteDialog({ isOpen, onClose, invitation }: Props) {
  const { formatMessage } = useIntl()
  const { phone, setField, isWorking, sent, error } = invitation
  // Work in progress comes first, so a resend also reads as working; only an idle form tells a
  // first send from a repeated one.
  const sendLabel = isWorking
    ? messages.working
    : sent
      ? messages.inviteResend
      : messages.inviteSend
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && onClose()}>
      <DialogContent className="sm:max-w-sm">
        <DialogTitle>{formatMessage(messages.inviteTitle)}</DialogTitle>
        <DialogDescription>{formatMessage(messages.inviteHint)}</DialogDescription>
        <form onSubmit={onSubmit(invitation.send)} className="grid gap-3">
          <Input
            inputMode="numeric"
            autoComplete="off"
            value={phone}
            placeholder={formatMessage(messages.invitePhonePlaceholder)}
            aria-label={formatMessage(messages.invitePhonePlaceholder)}
            onChange={({ target }) => setField('phone', target.value)}
          />
          {invitation.needsCaptcha && <Captcha invitation={invitation} />}
          <Button type="submit" variant={sent ? 'outline' : 'default'} disabled={isWorking}>
            {formatMessage(sendLabel)}
          </Button>
        </form>
        {sent && <CodeForm invitation={invitation} sent={sent} />}
        {invitation.isUnregistered && (
          <p className="text-sm">
            {formatMessage(messages.inviteNotRegistered)}{' '}
            <Button
              variant="link"
              className="h-auto p-0 text-text-info"
              onClick={() => openAqoPage('/register')}
            >
              {formatMessage(messages.inviteRegister)}
            </Button>
          </p>
        )}
        {error && <ErrorText>{error}</ErrorText>}
      </DialogContent>
    </Dialog>
  )
}

/**
 * Without a picture, for example after a failed load, a button offers to fetch one. With a
 * picture, a click on it fetches another and empties the typed text, which belonged to the old
 * one. The capitals in the field are mere styling: the state keeps `ab1c` as typed, and `send`
 * converts it.
 */
function Captcha({ invitation }: { invitation: Invitation }) {
  const { formatMessage } = useIntl()
  const { picture, captcha, setField, refreshCaptcha } = invitation
  return (
    <div className="flex items-center gap-2">
      {picture ? (
        <button
          type="button"
          title={formatMessage(messages.captchaRefreshTip)}
          onClick={refreshCaptcha}
          className="shrink-0 cursor-pointer overflow-hidden rounded-md"
        >
          <img
            src={`data:image/svg+xml;base64,${picture}`}
            alt={formatMessage(messages.captchaAlt)}
            className="h-9"
          />
        </button>
      ) : (
        <Button variant="outline" onClick={refreshCaptcha}>
          {formatMessage(messages.captchaGet)}
        </Button>
      )}
      <Input
        maxLength={4}
        autoComplete="off"
        // Changing the text itself while an input method composes it would double the letters.
        className="uppercase placeholder:normal-case"
        lang="en"
        value={captcha}
        placeholder={formatMessage(messages.captchaPlaceholder)}
        aria-label={formatMessage(messages.captchaPlaceholder)}
        onChange={({ target }) => setField('captcha', target.value)}
      />
    </div>
  )
}

interface CodeFormProps {
  invitation: Invitation
  /**
   * Not optional here, since the form is rendered only after a code has been sent.
   */
  sent: NonNullable<Invitation['sent']>
}

/**
 * A form of its own, so that Enter in the code field confirms instead of sending another code. The
 * field keeps digits only and then the first six: `12a34` becomes 1234, and a pasted `123 456`
 * becomes 123456. Filtering has to come before cutting, or the space would cost a digit.
 */
function CodeForm({ invitation, sent: { phone, name, dev } }: CodeFormProps) {
  const { formatMessage } = useIntl()
  return (
    <form onSubmit={onSubmit(invitation.confirm)} className="grid gap-3">
      <p className="text-sm text-text-quiet">
        {formatMessage(messages.inviteSentTo, { phone, name })}
        {dev && ' '}
        {formatMessage(dev ? messages.inviteDevCode : messages.inviteExpiry)}
      </p>
      <Input
        autoFocus
        inputMode="numeric"
        autoComplete="off"
        value={invitation.code}
        placeholder={formatMessage(messages.inviteCodePlaceholder)}
        aria-label={formatMessage(messages.inviteCodePlaceholder)}
        onChange={({ target }) =>
          invitation.setField('code', target.value.replace(/\D/g, '').slice(0, 6))
        }
      />
      <Button type="submit" disabled={invitation.isWorking}>
        {formatMessage(messages.inviteConfirm)}
      </Button>
    </form>
  )
}
