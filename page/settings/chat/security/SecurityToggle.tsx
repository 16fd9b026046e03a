/*
 * Puts the switch for prompt detection on top and reveals the threshold and the two classifiers
 * while it is on. An override from the organisation beats the stored value, locks the switch and
 * adds a notice. The resulting state, not the stored one, is passed down to the classifiers.
 */
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { Reveal } from '../../Reveal'
import { SettingSwitch } from '../../SettingSwitch'
import { CommandClassifier } from './CommandClassifier'
import { DetectionThreshold } from './DetectionThreshold'
import { securityToggleMessages as messages } from './messages'
import { OverrideNotice } from './OverrideNotice'
import { readOverride } from './organisationPolicy'
import { PromptClassifier } from './PromptClassifier'

/** Settings for the detection of harmful prompts and commands. */
export function SecurityToggle() {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  const override = readOverride(appConfig.get('SECURITY_PROMPT_ENABLED_OVERRIDE'))
  // This reads as override ?? (stored === true). An override of false must win over a stored true,
  // which || would not allow.
  const isOn = override ?? config.SECURITY_PROMPT_ENABLED === true
  return (
    <div>
      <SettingSwitch
        title={formatMessage(messages.enablePromptInjection)}
        description={
          <>
            {formatMessage(messages.promptInjectionDescription)}
            {override !== undefined && <OverrideNotice />}
          </>
        }
        isOn={isOn}
        onChange={(next) => upsert('SECURITY_PROMPT_ENABLED', next)}
        disabled={override !== undefined}
      />
      <Reveal isOpen={isOn}>
        <div className="flex flex-col gap-4 pt-4">
          <DetectionThreshold />
          <CommandClassifier isDetecting={isOn} />
          <PromptClassifier isDetecting={isOn} />
        </div>
      </Reveal>
    </div>
  )
}
