import { useState } from 'react'
import { useIntl } from 'react-intl'
import { suspenseLoaderMessages } from './messages'

/** Milliseconds after the page's start until which a missing screen needs no explanation. */
const patienceMs = 500

/**
 * The delay counts from the page's start, so that the line doesn't vanish and come back when one
 * waiting component takes over from another.
 */
export function SuspenseLoader() {
  const { formatMessage } = useIntl()
  const [delay] = useState(() => patienceMs - performance.now())
  return (
    <div
      className="flex h-dvh animate-[fade-in_200ms_backwards] items-end gap-2 p-4 text-sm text-text-quiet"
      style={{ animationDelay: `${delay}ms` }}
    >
      <span aria-hidden="true">✻</span>
      {formatMessage(suspenseLoaderMessages.loading)}
    </div>
  )
}
