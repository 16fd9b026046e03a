import { useId } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { CommitInput } from '../../CommitInput'
import { SettingRow } from '../../SettingRow'
import { useSave } from '../../useSave'
import { securityToggleMessages as messages } from './messages'

const thresholdKey = 'SECURITY_PROMPT_THRESHOLD'
const lowest = 0.01
const highest = 1

/** How sure the detection must be to report something. */
export function DetectionThreshold() {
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
