import { Check, CodeXml, Copy } from 'lucide-react'
import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import { useCopy } from '../../../../ui/useCopy'
import { ActionButton } from '../../content/ActionButton'
import { getDrawnText } from '../../content/copiedContent'
import { messageCopyActionsMessages as messages } from '../messages'

interface Props {
  markdown: string
  /** Element that contains the rendered reply. */
  contentRef: RefObject<HTMLElement | null>
}

const copiedMs = 1600

export function MessageCopyActions({ markdown, contentRef }: Props) {
  const { formatMessage } = useIntl()
  const getText = () => (contentRef.current && getDrawnText(contentRef.current)) || markdown
  const text = useCopy(copiedMs)
  const source = useCopy(copiedMs)
  return (
    <>
      <ActionButton
        label={formatMessage(messages.copyText)}
        title={formatMessage(messages.copyTextHint)}
        data-testid="assistant-message-copy-text"
        onClick={() => text.copy(getText())}
      >
        {text.copied ? <Check /> : <Copy />}
      </ActionButton>
      <ActionButton
        label={formatMessage(messages.copyMarkdown)}
        title={formatMessage(messages.copyMarkdownHint)}
        data-testid="assistant-message-copy-markdown"
        onClick={() => source.copy(markdown)}
      >
        {source.copied ? <Check /> : <CodeXml />}
      </ActionButton>
      <span aria-live="polite" className="sr-only">
        {(text.copied || source.copied) && formatMessage(messages.copied)}
      </span>
    </>
  )
}
