import { Check, CodeXml, Copy } from 'lucide-react'
import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import { useBriefly } from '../../../../core/useBriefly'
import { ActionButton } from '../../content/ActionButton'
import { getDrawnText } from '../../content/drawnContent'
import { messageCopyActionsMessages as messages } from '../messages'

interface Props {
  markdown: string
  /** The element that shows the reply. */
  contentRef: RefObject<HTMLElement | null>
}

function useCopy(getText: () => string): [isCopied: boolean, copy: () => Promise<void>] {
  const [isCopied, showCopied] = useBriefly(1600)
  async function copy() {
    try {
      await navigator.clipboard.writeText(getText())
      showCopied()
    } catch (error) {
      console.error('[copy]', error)
    }
  }
  return [isCopied, copy]
}

export function MessageCopyActions({ markdown, contentRef }: Props) {
  const { formatMessage } = useIntl()
  const getText = () => (contentRef.current && getDrawnText(contentRef.current)) || markdown
  const [isTextCopied, copyText] = useCopy(getText)
  const [isMarkdownCopied, copyMarkdown] = useCopy(() => markdown)
  return (
    <>
      <ActionButton
        label={formatMessage(messages.copyText)}
        title={formatMessage(messages.copyTextHint)}
        data-testid="assistant-message-copy-text"
        onClick={copyText}
      >
        {isTextCopied ? <Check /> : <Copy />}
      </ActionButton>
      <ActionButton
        label={formatMessage(messages.copyMarkdown)}
        title={formatMessage(messages.copyMarkdownHint)}
        data-testid="assistant-message-copy-markdown"
        onClick={copyMarkdown}
      >
        {isMarkdownCopied ? <Check /> : <CodeXml />}
      </ActionButton>
      <span aria-live="polite" className="sr-only">
        {(isTextCopied || isMarkdownCopied) && formatMessage(messages.copied)}
      </span>
    </>
  )
}
