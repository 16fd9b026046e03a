import { Check, Copy } from 'lucide-react'
import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import { useCopy } from '../../../ui/useCopy'
import { ActionButton } from '../content/ActionButton'
import { getDrawnHtml } from '../content/copiedContent'
import { messageCopyLinkMessages as messages } from './messages'

interface Props {
  /** Markdown source of the message. */
  text: string
  /** Element that contains the rendered message. */
  contentRef: RefObject<HTMLElement | null>
}

/** Copies a message as formatted and as plain text. */
export function UserMessageCopyButton({ text, contentRef }: Props) {
  const { formatMessage } = useIntl()
  const { copied, copy } = useCopy()
  const label = formatMessage(copied ? messages.copied : messages.copy)
  return (
    <ActionButton
      label={label}
      title={label}
      onClick={() => copy(text, contentRef.current ? getDrawnHtml(contentRef.current) : undefined)}
    >
      {copied ? <Check /> : <Copy />}
    </ActionButton>
  )
}
