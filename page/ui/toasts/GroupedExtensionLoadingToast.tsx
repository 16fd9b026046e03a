import { ChevronDown, ChevronUp, LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../cn'
import { getExtensionDisplayName } from '../extensionNames'
import { useCopy } from '../useCopy'
import { useAgentHelp } from './askAgent'
import { ExtensionFailure } from './ExtensionFailure'
import { classifyExtensionError } from './extensionErrors'
import { groupedExtensionLoadingToastMessages as messages } from './messages'

export interface ExtensionLoadingItem {
  name: string
  status: 'loading' | 'success' | 'error'
  error?: string
  /** Prompt that asks the agent to explain the error. */
  recoverHints?: string
}

interface Props {
  extensions: ExtensionLoadingItem[]
  totalCount: number
  isComplete: boolean
}

/** Failures first, since they are what people open the list for. */
const sortByFailure = (extensions: ExtensionLoadingItem[]) =>
  extensions.toSorted(
    (one, other) => Number(other.status === 'error') - Number(one.status === 'error'),
  )

/** Whether the extension may load once the network is back. */
function isNetworkFailure({ error = '' }: ExtensionLoadingItem) {
  const { kind } = classifyExtensionError(error)
  return kind === 'unreachable' || kind === 'timeout'
}

const dotColours = {
  success: 'bg-background-success',
  error: 'bg-background-danger',
  partial: 'bg-background-warning',
}

function StatusMark({ status }: { status: 'loading' | keyof typeof dotColours }) {
  return status === 'loading' ? (
    <LoaderCircle className="size-3.5 shrink-0 animate-spin" />
  ) : (
    <span data-status={status} className={cn('size-2 shrink-0 rounded-full', dotColours[status])} />
  )
}

export function GroupedExtensionLoadingToast({ extensions, totalCount, isComplete }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  const help = useAgentHelp()
  const [open, setOpen] = useState(false)
  const { copied, copy } = useCopy()

  const successCount = extensions.filter(({ status }) => status === 'success').length
  const failures = extensions.filter(({ status }) => status === 'error').length
  const title = !isComplete
    ? formatMessage(messages.loadingExtensions, { count: totalCount })
    : failures === 0
      ? formatMessage(messages.successfullyLoaded, { count: successCount })
      : formatMessage(messages.partiallyLoaded, { successCount, totalCount })

  return (
    <div className="w-full pr-4 text-sm">
      <button
        type="button"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
        className="flex w-full cursor-pointer items-center gap-3 text-left"
      >
        <StatusMark status={!isComplete ? 'loading' : failures ? 'partial' : 'success'} />
        <span>
          <span className="block font-medium">{title}</span>
          {failures > 0 && (
            <span className="block opacity-80">
              {formatMessage(messages.failedToLoad, { count: failures })}
            </span>
          )}
        </span>
      </button>

      {open && (
        <ul className="thin-scrollbar mt-3 max-h-64 space-y-2 overflow-y-auto">
          {sortByFailure(extensions).map(({ name, status, error, recoverHints }) => (
            <li key={name}>
              <div className="flex items-center gap-2">
                <StatusMark status={status} />
                <span className="truncate">{getExtensionDisplayName(name, intl)}</span>
              </div>
              {status === 'error' && error && (
                <ExtensionFailure
                  error={error}
                  recoverHints={recoverHints}
                  help={help}
                  copied={copied === error}
                  onCopy={() => copy(error)}
                />
              )}
            </li>
          ))}
        </ul>
      )}
      {open && extensions.some(isNetworkFailure) && (
        <p className="mt-2 text-xs opacity-80">{formatMessage(messages.reconnectHint)}</p>
      )}

      {totalCount > 0 && (
        <button
          type="button"
          onClick={() => setOpen(!open)}
          aria-label={formatMessage(open ? messages.collapseDetails : messages.expandDetails)}
          className="mt-2 flex cursor-pointer items-center gap-1 text-xs opacity-80 hover:opacity-100"
        >
          {formatMessage(open ? messages.showLess : messages.showDetails)}
          {open ? <ChevronUp className="size-3" /> : <ChevronDown className="size-3" />}
        </button>
      )}
    </div>
  )
}
