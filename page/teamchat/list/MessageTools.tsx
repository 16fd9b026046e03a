import { Check, Copy, Quote, Sparkles, Undo2 } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { useCopy } from '../../ui/useCopy'
import type { MessageRowProps } from './ColabMessageRow'
import { colabListMessages as messages } from './messages'

/**
 * Actions for a message. They appear on hover or focus, on the side that most messages leave free.
 */
export function MessageTools({ message, isMine, canRecall, actions }: MessageRowProps) {
  const { formatMessage } = useIntl()
  const { copied, copy } = useCopy()
  return (
    <div
      className={cn(
        '-top-3 absolute z-10 flex rounded-md border border-border-primary bg-background-primary p-0.5 opacity-0 shadow-sm transition-opacity focus-within:opacity-100 in-[.group:hover]:opacity-100',
        isMine ? 'left-0' : 'right-0',
      )}
    >
      {message.kind === 'text' && (
        <Tool label={formatMessage(messages.copyMessage)} onClick={() => copy(message.body)}>
          {copied !== undefined ? <Check /> : <Copy />}
        </Tool>
      )}
      <Tool title={formatMessage(messages.quoteMessage)} onClick={() => actions.quote(message)}>
        <Quote />
        {formatMessage(messages.quote)}
      </Tool>
      <Tool title={formatMessage(messages.askQemTooltip)} onClick={() => actions.ask(message)}>
        <Sparkles />
        {formatMessage(messages.askQem)}
      </Tool>
      {canRecall && (
        <Tool
          title={formatMessage(messages.recallTooltip)}
          onClick={() => actions.recall(message.seq)}
        >
          <Undo2 />
          {formatMessage(messages.recall)}
        </Tool>
      )}
    </div>
  )
}

/** `label` names a tool that shows only an icon. */
const Tool = ({ label, ...rest }: ComponentProps<'button'> & { label?: string }) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    className="flex h-6 cursor-pointer items-center gap-1 whitespace-nowrap rounded-sm px-1.5 text-text-quiet text-xs hover:bg-background-secondary hover:text-text-primary focus-visible:outline-offset-0 [&_svg]:size-3.5"
    {...rest}
  />
)
