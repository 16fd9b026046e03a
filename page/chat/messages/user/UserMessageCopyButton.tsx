import { Check, Copy } from 'lucide-react'
import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import { useBriefly } from '../../../core/useBriefly'
import { ActionButton } from '../content/ActionButton'
import { getDrawnHtml } from '../content/drawnContent'
import { messageCopyLinkMessages as messages } from './messages'

interface Props {
  /** The Markdown source. */
  text: string
  /** The element that shows it. */
  contentRef: RefObject<HTMLElement | null>
}

async function copyMessage(text: string, content: HTMLElement | null): Promise<void> {
  if (!content) return navigator.clipboard.writeText(text)
  try {
    const item = new ClipboardItem({
      'text/plain': new Blob([text], { type: 'text/plain' }),
      'text/html': new Blob([getDrawnHtml(content)], { type: 'text/html' }),
    })
    await navigator.clipboard.write([item])
  } catch (error) {
    console.error('Failed to copy text: ', error)
    await navigator.clipboard.writeText(text)
  }
}

/** Copies a message for editors of formatted and of plain text alike. */
export function UserMessageCopyButton({ text, contentRef }: Props) {
  const { formatMessage } = useIntl()
  const [isCopied, showCopied] = useBriefly(2000)
  const label = formatMessage(isCopied ? messages.copied : messages.copy)

  async function copy() {
    try {
      await copyMessage(text, contentRef.current)
      showCopied()
    } catch (error) {
      console.error('Failed to copy text (fallback): ', error)
    }
  }

  return (
    <ActionButton label={label} title={label} onClick={copy}>
      {isCopied ? <Check /> : <Copy />}
    </ActionButton>
  )
}
