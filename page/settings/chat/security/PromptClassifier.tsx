/*
 * Offers the switch for the prompt classifier and, while it takes effect, one of two bodies below
 * it. If the organisation's mapping names prompt models, the user picks one of them; otherwise the
 * user enters the address and token of a service.
 */
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { ChoiceMenu } from '../../ChoiceMenu'
import { Reveal } from '../../Reveal'
import { SettingRow } from '../../SettingRow'
import { SettingSwitch } from '../../SettingSwitch'
import { useChoice } from '../../useChoice'
import { EndpointTokenFields } from './EndpointTokenFields'
import { securityToggleMessages as messages } from './messages'
import { readModelMapping } from './organisationPolicy'

interface Props {
  /** Whether prompt injection detection is on; without it, the classifier has no effect. */
  isDetecting: boolean
}

const modelKey = 'SECURITY_PROMPT_CLASSIFIER_MODEL'

/** Settings for the model that checks what comes into the chat. */
export function PromptClassifier({ isDetecting }: Props) {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  // A missing or malformed mapping gives an empty list, which leads to the address and token
  // fields.
  const { promptModels } = readModelMapping(appConfig.get('SECURITY_ML_MODEL_MAPPING'))
  const isOn = config.SECURITY_PROMPT_CLASSIFIER_ENABLED === true
  // The classifier's own setting is kept while detection is off; only its body is hidden.
  const isActive = isDetecting && isOn
  const modelName = formatMessage(messages.detectionModel)
  // With || an empty stored model also falls back: stored '' and the models ['b'] give 'b'.
  // Without any models it ends as ''.
  const [model, chooseModel] = useChoice(
    modelName,
    String(config[modelKey] || promptModels[0] || ''),
    (choice) => upsert(modelKey, choice),
  )

  // Switching on writes the model first, so the classifier isn't enabled with an outdated one.
  // With no models on offer it writes '', which clears an earlier choice. If that write rejects,
  // the switch isn't stored. Switching off leaves the model as it is.
  async function change(next: boolean) {
    if (next) await upsert(modelKey, promptModels.length > 0 ? model : '')
    await upsert('SECURITY_PROMPT_CLASSIFIER_ENABLED', next)
  }
  return (
    <div>
      <SettingSwitch
        title={formatMessage(messages.enablePromptInjectionMl)}
        description={formatMessage(messages.promptInjectionMlDescription)}
        isOn={isOn}
        onChange={change}
        disabled={!isDetecting}
      />
      <Reveal isOpen={isActive}>
        {promptModels.length > 0 ? (
          <div className="pt-3">
            <SettingRow
              title={modelName}
              description={formatMessage(messages.detectionModelDescription)}
            >
              <ChoiceMenu
                name={modelName}
                options={promptModels.map((name) => ({ value: name, label: name }))}
                value={model}
                onChoose={chooseModel}
              />
            </SettingRow>
          </div>
        ) : (
          <EndpointTokenFields
            endpoint={{
              key: 'SECURITY_PROMPT_CLASSIFIER_ENDPOINT',
              description: messages.mlEndpointDescription,
              placeholder: 'https://inference.example.com/models/prompt-injection-classifier',
            }}
            token={{
              key: 'SECURITY_PROMPT_CLASSIFIER_TOKEN',
              description: messages.mlTokenDescription,
              placeholder: 'hf_...',
            }}
            disabled={!isActive}
          />
        )}
      </Reveal>
    </div>
  )
}
