import { useIntl } from 'react-intl'
import type { TextPages } from '../../../core/chat/textPages'
import { toolCallWithResponseMessages as messages } from '../messages'
import { EndView } from './EndView'
import { ExpandableSection } from './ExpandableSection'
import { LongText } from './LongText'

/** What a running command has printed so far. */
export function LiveOutputView({ output }: { output: TextPages }) {
  const { formatMessage } = useIntl()
  return (
    <ExpandableSection label={formatMessage(messages.output)} isStartExpanded>
      <EndView className="max-h-80">
        <LongText isPrinted pages={output} />
      </EndView>
    </ExpandableSection>
  )
}
