import { type Ref, useState } from 'react'
import { useIntl } from 'react-intl'
import { cut } from '../../../core/shorten'
import { cn } from '../../../ui/cn'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { MarkdownContent } from '../../markdown/MarkdownContent'
import { progressiveMessageListMessages as messages } from '../list/messages'

const hugeLength = 10_000
const headLength = 2_000

/** Returns the first lines of a text. Cuts within a line if that is very long. */
function getHead(text: string) {
  const end = text.lastIndexOf('\n', headLength) + 1
  return cut(text, end > headLength / 2 ? end : headLength)
}

interface Props {
  /** Element that contains the rendered text. Not set while the text is cut. */
  ref: Ref<HTMLDivElement>
  text: string
}

/** Text of a user message. Very long texts are cut until the user expands them. */
export function UserBubble({ ref, text }: Props) {
  const { formatMessage } = useIntl()
  const [isOpened, setOpened] = useState(false)
  const isCut = !isOpened && text.length > hugeLength
  return (
    <div
      dir={detectTextDirection(text)}
      className="max-w-[85%] rounded-2xl bg-background-inverse px-4 py-2.5 text-text-inverse [--color-text-info:currentColor]"
    >
      <div
        ref={isCut ? undefined : ref}
        className={cn(isCut && '[mask-image:linear-gradient(black_calc(100%-6rem),transparent)]')}
      >
        <MarkdownContent isTyped content={isCut ? getHead(text) : text} />
      </div>
      {isCut && (
        <button
          type="button"
          aria-expanded={false}
          onClick={() => setOpened(true)}
          className="cursor-pointer text-sm underline underline-offset-4"
        >
          {formatMessage(messages.showAllMessages)}
        </button>
      )}
    </div>
  )
}
