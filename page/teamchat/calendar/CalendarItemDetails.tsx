/*
 * Renders one numbered activity of a person's day. `splitDayDetails` separates the raw details
 * into texts to list, a number of texts held back and a number of pictures; the pictures appear
 * only as a count. Pressing the button for the remaining texts flips the local state, and the next
 * render splits the same details again with a higher limit.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { colabCalendarMessages as messages } from './messages'
import { splitDayDetails } from './splitDayDetails'

interface Props {
  index: number
  label: string
  count: number
  details: readonly string[]
}

/** Kind of activity on a day, with its count and details. */
export function CalendarItemDetails({ index, label, count, details }: Props) {
  const { formatMessage } = useIntl()
  const [isOpen, setIsOpen] = useState(false)
  // An undefined limit selects the function's own default, which shows five texts. Once opened,
  // the limit is the number of all details, which the texts cannot exceed, so nothing stays hidden
  // and the button goes away.
  const { texts, hiddenCount, imageCount } = splitDayDetails(
    details,
    isOpen ? details.length : undefined,
  )
  return (
    <li className="text-xs">
      <p className="flex items-center gap-2">
        <span className="text-text-quiet tabular-nums">{String(index + 1).padStart(2, '0')}</span>
        <span className="font-medium">{label}</span>
        {count > 1 && (
          <span className="rounded-sm bg-background-secondary px-1 text-text-quiet">×{count}</span>
        )}
      </p>
      <ul className="mt-1 ml-6 list-disc space-y-0.5 pl-3 marker:text-text-quiet">
        {texts.map((text, at) => (
          <li key={at} className="break-words">
            {text}
          </li>
        ))}
      </ul>
      {hiddenCount > 0 && (
        <button
          type="button"
          onClick={() => setIsOpen(true)}
          className="mt-1 ml-6 cursor-pointer rounded-sm text-text-info hover:underline"
        >
          {formatMessage(messages.moreDetails, { count: hiddenCount })}
        </button>
      )}
      {imageCount > 0 && (
        <span className="mt-1 ml-6 inline-block rounded-full bg-background-secondary px-2 py-0.5 text-text-quiet">
          ▣ {formatMessage(messages.imageCount, { count: imageCount })}
        </span>
      )}
    </li>
  )
}
