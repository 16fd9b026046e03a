import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { Reveal } from '../../Reveal'
import { SettingSwitch } from '../../SettingSwitch'
import { EndpointTokenFields } from './EndpointTokenFields'
import { securityToggleMessages as messages } from './messages'
import { OverrideNotice } from './OverrideNotice'
import { readModelMapping, readOverride } from './organisationPolicy'

interface Props {
  /** Whether prompt injection detection is on; without it, the classifier has no effect. */
  isDetecting: boolean
}

/** Settings for the model that checks the commands the agent wants to run. */
export function CommandClassifier({ isDetecting }: Props) {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  const override = readOverride(appConfig.get('SECURITY_COMMAND_CLASSIFIER_ENABLED_OVERRIDE'))
  const isOn = override ?? config.SECURITY_COMMAND_CLASSIFIER_ENABLED === true
  const { hasCommandModel } = readModelMapping(appConfig.get('SECURITY_ML_MODEL_MAPPING'))
  const isActive = isDetecting && isOn
  return (
    <div>
      <SettingSwitch
        title={formatMessage(messages.enableCommandInjection)}
        description={
          <>
            {formatMessage(messages.commandInjectionDescription)}
            {override !== undefined && <OverrideNotice />}
            {override && <p className="mt-1">{formatMessage(messages.warpNotice)}</p>}
          </>
        }
        isOn={isOn}
        onChange={(next) => upsert('SECURITY_COMMAND_CLASSIFIER_ENABLED', next)}
        disabled={!isDetecting || override !== undefined}
      />
      <Reveal isOpen={isActive}>
        {hasCommandModel ? (
          <p className="pt-3 text-sm">✓ {formatMessage(messages.commandClassifierActive)}</p>
        ) : (
          <EndpointTokenFields
            endpoint={{
              key: 'SECURITY_COMMAND_CLASSIFIER_ENDPOINT',
              description: messages.commandEndpointDescription,
              placeholder: 'https://classifier.example.com/classify',
            }}
            token={{
              key: 'SECURITY_COMMAND_CLASSIFIER_TOKEN',
              description: messages.apiTokenDescription,
              placeholder: 'token...',
            }}
            disabled={!isActive}
          />
        )}
      </Reveal>
    </div>
  )
}
