import { RefreshCw } from 'lucide-react'
import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import { ActionButton } from '../../content/ActionButton'
import type { ConversationActions, RegenerateTarget } from '../../conversationActions'
import { ExportMenu } from '../export/ExportMenu'
import { qemMessageMessages as messages } from '../messages'
import { MessageCopyActions } from './MessageCopyActions'
import { SpeakButton } from './SpeakButton'

interface Props extends Pick<ConversationActions, 'onRegenerate'> {
  /** Markdown source; empty if the reply has only images. */
  markdown: string
  /** Element that contains the rendered reply. */
  contentRef: RefObject<HTMLElement | null>
  time: string
  regenerateTarget: RegenerateTarget | undefined
}

/** Buttons below a finished reply: copy, regenerate, read aloud and export. */
export function ReplyActions({ regenerateTarget, onRegenerate, ...reply }: Props) {
  const { formatMessage } = useIntl()
  const { markdown } = reply
  return (
    <div className="flex items-center gap-0.5">
      {markdown && <MessageCopyActions {...reply} />}
      {regenerateTarget && (
        <ActionButton
          label={formatMessage(messages.regenerate)}
          title={formatMessage(messages.regenerateHint)}
          data-testid="assistant-message-regenerate"
          onClick={() => onRegenerate(regenerateTarget)}
        >
          <RefreshCw />
        </ActionButton>
      )}
      {markdown && <SpeakButton text={markdown} />}
      {markdown && <ExportMenu {...reply} />}
    </div>
  )
}
