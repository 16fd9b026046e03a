import { useIntl } from 'react-intl'
import type { TextPages } from '../../../core/chat/textPages'
import { toolCallWithResponseMessages as messages } from '../messages'
import { ExpandableSection } from './ExpandableSection'
import { LongText } from './LongText'
import { StickToBottom } from './StickToBottom'

/** Output of a command that is still running. */
export function LiveOutputView({ output }: { output: TextPages }) {
  const { formatMessage } = useIntl()
  return (
    <ExpandableSection label={formatMessage(messages.output)} isStartExpanded>
      <StickToBottom className="max-h-80">
        <LongText isPrinted pages={output} />
      </StickToBottom>
    </ExpandableSection>
  )
}
