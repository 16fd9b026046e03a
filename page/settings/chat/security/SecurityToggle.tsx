import { useId } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { CommitInput } from '../../CommitInput'
import { Reveal } from '../../Reveal'
import { SettingRow } from '../../SettingRow'
import { SettingSwitch } from '../../SettingSwitch'
import { useSave } from '../../useSave'
import { CommandClassifier } from './CommandClassifier'
import { securityToggleMessages as messages } from './messages'
import { OverrideNotice } from './OverrideNotice'
import { PromptClassifier } from './PromptClassifier'
import { readOverride } from './policy'

/** Settings for the detection of harmful prompts and commands. */
export function SecurityToggle() {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  const override = readOverride(appConfig.get('SECURITY_PROMPT_ENABLED_OVERRIDE'))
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
          <ThresholdRow />
          <CommandClassifier isDetecting={isOn} />
          <PromptClassifier isDetecting={isOn} />
        </div>
      </Reveal>
    </div>
  )
}

const thresholdKey = 'SECURITY_PROMPT_THRESHOLD'
const lowest = 0.01
const highest = 1

function ThresholdRow() {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  const save = useSave()
  const id = useId()
  const stored = config[thresholdKey]
  const title = formatMessage(messages.detectionThreshold)

  /** Ignores invalid thresholds, so that the field shows the stored one again. */
  async function store(typed: string) {
    const threshold = Number(typed)
    if (!(threshold >= lowest && threshold <= highest)) return true
    return save(title, () => upsert(thresholdKey, threshold))
  }
  return (
    <SettingRow
      title={<label htmlFor={id}>{title}</label>}
      description={formatMessage(messages.thresholdDescription)}
    >
      <CommitInput
        id={id}
        type="number"
        min={lowest}
        max={highest}
        step={0.01}
        placeholder="0.80"
        value={String(typeof stored === 'number' ? stored : 0.8)}
        onCommit={store}
        className="w-24 shrink-0"
      />
    </SettingRow>
  )
}
