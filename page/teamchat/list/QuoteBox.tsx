import { useIntl } from 'react-intl'
import { colabListMessages as messages } from './messages'

interface Props {
  who: string
  text: string
  onJump: () => void
}

/** The message that another one quotes. A click scrolls to it. */
export const QuoteBox = ({ who, text, onJump }: Props) => (
  <button
    type="button"
    title={useIntl().formatMessage(messages.jumpToQuoted)}
    onClick={onJump}
    className="mb-1.5 block w-full cursor-pointer rounded-md border-text-info border-l-2 bg-background-primary/60 px-2 py-1 text-left text-xs hover:bg-background-primary"
  >
    <span className="block truncate font-medium">{who}</span>
    <span className="line-clamp-2 break-words text-text-quiet">{text}</span>
  </button>
)
