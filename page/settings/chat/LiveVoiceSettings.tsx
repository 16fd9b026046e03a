import { type ReactNode, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { SettingSwitch } from '../SettingSwitch'
import { liveVoiceSettingsMessages as messages } from './messages'

const key = 'QEM_LIVE_VOICE_ENABLED'

/** Users may also write the value by hand, in any of these forms. */
const isOn = (stored: unknown) => [true, 1, '1', 'true'].some((value) => value === stored)

/** Switch for spoken conversations. The hint tells what they still need. */
export function LiveVoiceSettings({ hint }: { hint: ReactNode }) {
  const { formatMessage } = useIntl()
  const { config, refreshConfig, upsert } = useConfig()
  const [isKnown, setIsKnown] = useState(false)
  useEffect(() => {
    refreshConfig()
      .catch((error) => console.error('Failed to read the live voice setting:', error))
      .then(() => setIsKnown(true))
  }, [refreshConfig])
  return (
    <SettingSwitch
      title={formatMessage(messages.title)}
      description={
        <>
          {formatMessage(messages.description)}
          {hint}
        </>
      }
      isOn={isKnown && isOn(config[key])}
      onChange={(next) => upsert(key, next)}
      disabled={!isKnown}
    />
  )
}
