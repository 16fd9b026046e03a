/*
 * Shows the response styles as a group of radio rows and stores the chosen one through the host
 * bridge. The rows come from a fixed table whose keys are also the stored values.
 */
import { useIntl } from 'react-intl'
import type { AppSettings } from '../../../bridge/settings'
import { useSetting } from '../../core/settings/useSetting'
import { RadioRow } from '../../ui/RadioRow'
import { useChoice } from '../useChoice'
import { chatSettingsMessages, responseStyleMessages as messages } from './messages'

/**
 * The rows appear in this order. "as const" keeps the keys as literal types, which lets them be
 * passed to the typed store function.
 */
const styles = [
  { key: 'detailed', label: messages.detailedLabel, description: messages.detailedDescription },
  { key: 'concise', label: messages.conciseLabel, description: messages.conciseDescription },
] as const

const store = (style: AppSettings['responseStyle']) => hostBridge.setSetting('responseStyle', style)

/** Chooses how much detail of the agent's work its replies show. */
export function ResponseStylesSection() {
  const { formatMessage } = useIntl()
  // With nothing stored, the concise row is shown as chosen.
  const [current, choose] = useChoice(
    formatMessage(chatSettingsMessages.responseStylesTitle),
    useSetting('responseStyle') ?? 'concise',
    store,
  )
  return (
    <div className="flex flex-col gap-1">
      {styles.map(({ key, label, description }) => (
        <RadioRow
          key={key}
          name="responseStyles"
          value={key}
          label={formatMessage(label)}
          description={formatMessage(description)}
          isChosen={key === current}
          onChoose={() => choose(key)}
        />
      ))}
    </div>
  )
}
