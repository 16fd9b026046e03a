/*
 * Signs in with a code sent to a mobile phone, in two steps: `sendCode` requests the code and
 * moves the focus to its field, then submitting the form runs `signIn`. Each step has its own
 * `useAttempt`, but both report to the same `onError`. After a code was sent, a countdown blocks
 * the send button.
 */
import { LoaderCircle } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { isMobileNumber, normalizeMobileNumber } from '../../../../core/aqo/mobileNumber'
import { Button } from '../../../../ui/Button'
import { TextField } from '../../../../ui/TextField'
import { takeOverFocus } from '../../../../ui/takeOverFocus'
import { showSuccessToast } from '../../../../ui/toasts/showToast'
import { aqoAccountMessages as messages } from '../messages'
import { SubmitButton } from './SubmitButton'
import { type OnError, useAttempt } from './useAttempt'

/**
 * Seconds before another code can be requested. The button shows 60 first, then 59 and so on, and
 * is enabled again at 0.
 */
const resendAfter = 60

export function SmsSignIn({ server, onError }: { server: string; onError: OnError }) {
  const { formatMessage } = useIntl()
  const [typedPhone, setPhone] = useState('')
  const [typedCode, setCode] = useState('')
  const [seconds, setSeconds] = useState(0)
  const codeField = useRef<HTMLInputElement>(null)
  // Separate from `signingIn`, so that a slow request for a code neither blocks the submit button
  // nor makes it spin.
  const sending = useAttempt(onError)
  const signingIn = useAttempt(onError)
  // Derived on each render, while the field keeps showing the text as typed.
  const phone = normalizeMobileNumber(typedPhone)
  const code = typedCode.trim()

  useEffect(() => {
    // At 0 no new timer starts, which ends the countdown. Above 0, each change of `seconds`
    // schedules just the next step.
    if (seconds === 0) return
    const timer = setTimeout(() => setSeconds(seconds - 1), 1000)
    return () => clearTimeout(timer)
  }, [seconds])

  async function sendCode() {
    // Thrown rather than shown here, because `useAttempt` catches it and `aqoErrorText` has a text
    // for this code.
    if (!isMobileNumber(phone)) throw new Error('invalid_phone')
    const { dev } = await hostBridge.sendAqoSmsCode({ server, phone })
    // Set only after the host has answered, so a failed request can be repeated without waiting.
    setSeconds(resendAfter)
    takeOverFocus(codeField.current)
    const msg = dev ? formatMessage(messages.codeDevHint) : undefined
    showSuccessToast({ title: formatMessage(messages.codeSent), msg })
  }
  async function signIn() {
    await hostBridge.aqoLoginSms({ server, phone, code })
    // Skipped when the login fails. Emptying the code also disables the submit button, which needs
    // at least 4 characters.
    setCode('')
  }

  return (
    <form
      className="flex flex-col gap-4"
      onSubmit={(event) => {
        event.preventDefault()
        void signingIn.run(signIn)
      }}
    >
      <div className="flex items-end gap-2">
        <div className="min-w-0 flex-1">
          <TextField
            label={formatMessage(messages.phoneLabel)}
            type="tel"
            autoComplete="tel-national"
            placeholder="13800000000"
            value={typedPhone}
            onChange={setPhone}
          />
        </div>
        <Button
          variant="outline"
          className="min-w-32 tabular-nums"
          disabled={sending.isRunning || seconds > 0 || !phone}
          onClick={() => sending.run(sendCode)}
        >
          {sending.isRunning && <LoaderCircle className="animate-spin" />}
          {seconds > 0
            ? formatMessage(messages.resendIn, { seconds })
            : formatMessage(messages.sendCode)}
        </Button>
      </div>
      <TextField
        ref={codeField}
        label={formatMessage(messages.smsCodeLabel)}
        inputMode="numeric"
        maxLength={6}
        autoComplete="one-time-code"
        value={typedCode}
        onChange={setCode}
      />
      <SubmitButton isRunning={signingIn.isRunning} isReady={phone !== '' && code.length >= 4} />
    </form>
  )
}
