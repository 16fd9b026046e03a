import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { AnswerButton } from '../../core/consent/AnswerButton'
import { Button } from '../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { telemetryConsentPromptMessages as messages } from './messages'
import { PrivacyInfoModal } from './PrivacyInfoModal'

/** Configuration key of the user's choice; its value is null until they have chosen. */
export const telemetryKey = 'QEM_TELEMETRY_ENABLED'

/** Asks once, after a provider is configured, whether anonymous usage data may be collected. */
export function TelemetryConsentPrompt() {
  const { formatMessage } = useIntl()
  const { read, upsert } = useConfig()
  const [isOpen, setIsOpen] = useState(false)
  const [isSaving, setIsSaving] = useState(false)
  const [showsDetails, setShowsDetails] = useState(false)

  useEffect(() => {
    let mounted = true
    async function check() {
      if (!(await read('QEM_PROVIDER', false, { throwOnError: true }))) return
      const choice = await read(telemetryKey, false, { throwOnError: true })
      if (mounted && choice === null) setIsOpen(true)
    }
    // After a failed read, don't ask: the user may have chosen already.
    check().catch((error) => console.error('Failed to check telemetry config:', error))
    return () => {
      mounted = false
    }
  }, [read])

  async function choose(isAllowed: boolean) {
    setIsSaving(true)
    try {
      await upsert(telemetryKey, isAllowed)
    } catch (error) {
      console.error('Failed to save telemetry preference:', error)
    }
    setIsOpen(false)
    setIsSaving(false)
  }

  return (
    <>
      <Dialog open={isOpen} onOpenChange={setIsOpen}>
        <DialogContent
          className="sm:max-w-[440px]"
          onOpenAutoFocus={(event) => {
            // The user may be typing: with the focus on a button the next blank would answer.
            event.preventDefault()
            if (event.currentTarget instanceof HTMLElement) event.currentTarget.focus()
          }}
        >
          <DialogHeader>
            <DialogTitle className="text-center">{formatMessage(messages.heading)}</DialogTitle>
          </DialogHeader>
          <DialogDescription className="text-center">
            {formatMessage(messages.description)}{' '}
            <Button
              variant="link"
              size="xs"
              className="h-auto px-0 text-inherit underline"
              onClick={() => setShowsDetails(true)}
            >
              {formatMessage(messages.learnMore)}
            </Button>
          </DialogDescription>
          <div className="flex flex-col gap-2">
            <AnswerButton disabled={isSaving} onClick={() => choose(true)}>
              {formatMessage(messages.optIn)}
            </AnswerButton>
            <AnswerButton refuses variant="ghost" disabled={isSaving} onClick={() => choose(false)}>
              {formatMessage(messages.optOut)}
            </AnswerButton>
          </div>
        </DialogContent>
      </Dialog>
      <PrivacyInfoModal isOpen={showsDetails} onClose={() => setShowsDetails(false)} />
    </>
  )
}
