/*
 * Confirms that a provider is connected and asks whether usage data may be shared, before the
 * application opens. The checkbox starts from the stored setting and stays local to this screen.
 * Nothing is saved here: the button hands the answer to `onFinish`, which stores it and moves on.
 */
import { Check } from 'lucide-react'
import { useId, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { AnswerButton } from '../../core/consent/AnswerButton'
import { PrivacyInfoModal } from '../../shell/notices/PrivacyInfoModal'
import { telemetryKey } from '../../shell/notices/TelemetryConsentPrompt'
import { InlineButton } from '../../ui/InlineButton'
import { onboardingSuccessMessages as messages } from './messages'
import { OnboardingScreen } from './OnboardingScreen'

interface Props {
  /**
   * The provider's display name, or its id if it has none. The exact value 'local' selects the
   * heading for a local model instead of "Connected to ...".
   */
  providerName: string
  /** Receives whether anonymous usage data may be collected. */
  onFinish: (sharesUsageData: boolean) => void
}

export function OnboardingSuccess({ providerName, onFinish }: Props) {
  const { formatMessage } = useIntl()
  const { config } = useConfig()
  // Undefined until the user touches the checkbox; until then the box follows the config. With
  // nothing stored, `undefined !== false` leaves it ticked, and a stored false leaves it unticked.
  // After a click the user's choice wins, even if it is false, because `??` skips only null and
  // undefined.
  const [choice, setChoice] = useState<boolean>()
  // Someone who refused earlier and then reset the provider still refuses.
  const shares = choice ?? config[telemetryKey] !== false
  const [showsDetails, setShowsDetails] = useState(false)
  // Links the section to its heading, which gives the section an accessible name.
  const privacyId = useId()
  return (
    <OnboardingScreen>
      <div role="status" className="flex flex-col items-center gap-2 text-center">
        <span className="mb-3 flex size-12 items-center justify-center rounded-full bg-background-success text-black">
          <Check aria-hidden className="size-6" />
        </span>
        <h1 className="font-medium text-2xl">
          {providerName === 'local'
            ? formatMessage(messages.localModelReady)
            : formatMessage(messages.connectedTo, { providerName })}
        </h1>
        <p className="text-text-quiet">{formatMessage(messages.allSet)}</p>
      </div>
      <section
        aria-labelledby={privacyId}
        className="my-8 flex flex-col gap-3 rounded-xl border border-border-primary p-4 text-sm"
      >
        <h2 id={privacyId} className="font-medium">
          {formatMessage(messages.privacyTitle)}
        </h2>
        <p className="text-text-quiet">
          {formatMessage(messages.privacyDescription)}{' '}
          <InlineButton onClick={() => setShowsDetails(true)}>
            {formatMessage(messages.learnMore)}
          </InlineButton>
        </p>
        <label className="flex cursor-pointer items-center gap-2">
          <input
            type="checkbox"
            checked={shares}
            onChange={(event) => setChoice(event.target.checked)}
            className="size-4 shrink-0 cursor-pointer"
          />
          {formatMessage(messages.shareUsageData)}
        </label>
      </section>
      {/* A second Enter is still meant for the form before. */}
      <AnswerButton autoFocus size="lg" className="w-full" onClick={() => onFinish(shares)}>
        {formatMessage(messages.getStarted)}
      </AnswerButton>
      <PrivacyInfoModal isOpen={showsDetails} onClose={() => setShowsDetails(false)} />
    </OnboardingScreen>
  )
}
