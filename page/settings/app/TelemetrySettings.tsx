import { useCallback, useEffect, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { formatErrorDetail } from '../../../bridge/formatErrorDetail'
import { useConfig } from '../../core/config/ConfigProvider'
import { PrivacyInfoModal } from '../../shell/notices/PrivacyInfoModal'
import { telemetryKey } from '../../shell/notices/TelemetryConsentPrompt'
import { InlineButton } from '../../ui/InlineButton'
import { TitledCard } from '../../ui/TitledCard'
import { showErrorToast } from '../../ui/toasts/showToast'
import { SettingSwitch } from '../SettingSwitch'
import { telemetrySettingsMessages as messages } from './messages'

/** Switch for anonymous usage data. It is on for users who were never asked. */
export function TelemetrySettings() {
  const { formatMessage } = useIntl()
  const { config, refreshConfig, upsert } = useConfig()
  const choice = config[telemetryKey] ?? true
  const [isLoading, setIsLoading] = useState(Object.keys(config).length === 0)
  const [showsDetails, setShowsDetails] = useState(false)

  const showFailure = useCallback(
    (message: MessageDescriptor, error: unknown) =>
      showErrorToast({
        title: formatMessage(messages.configErrorTitle),
        msg: formatMessage(message),
        traceback: formatErrorDetail(error),
      }),
    [formatMessage],
  )

  const load = useCallback(async () => {
    try {
      await refreshConfig()
    } catch (error) {
      console.error('Failed to load telemetry status:', error)
      showFailure(messages.loadError, error)
    }
    setIsLoading(false)
  }, [refreshConfig, showFailure])
  useEffect(() => void load(), [load])

  async function change(next: boolean) {
    try {
      await upsert(telemetryKey, next)
    } catch (error) {
      console.error('Failed to update telemetry status:', error)
      showFailure(messages.updateError, error)
    }
  }

  function closeDetails() {
    setShowsDetails(false)
    void load()
  }

  return (
    <TitledCard
      title={formatMessage(messages.title)}
      description={formatMessage(messages.description)}
    >
      <SettingSwitch
        title={formatMessage(messages.toggleLabel)}
        description={
          <>
            {formatMessage(messages.toggleDescription)}{' '}
            <InlineButton onClick={() => setShowsDetails(true)}>
              {formatMessage(messages.learnMore)}
            </InlineButton>
          </>
        }
        isOn={Boolean(choice)}
        onChange={change}
        disabled={isLoading}
      />
      <PrivacyInfoModal isOpen={showsDetails} onClose={closeDetails} />
    </TitledCard>
  )
}
