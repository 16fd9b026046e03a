import { CircleAlert, MessagesSquare, SearchX } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { EmptyState } from '../../ui/EmptyState'
import { pageColumn } from '../../ui/PageShell'
import { HistoryList } from './HistoryList'
import type { HistoryState } from './historyLoader'
import { sessionsMessages as messages } from './messages'
import { HistorySkeleton } from './SessionSkeleton'
import type { CardsProps } from './SessionsByDay'

interface Props extends HistoryState, Omit<CardsProps, 'nameRanks'> {
  onRetry: () => void
}

export function HistoryContent({ isLoading, ...content }: Props) {
  return (
    <div className="relative flex min-h-0 flex-1 flex-col">
      <FadingSkeleton isLoading={isLoading} />
      {!isLoading && (
        <div className="flex min-h-0 flex-1 animate-[fade-in_300ms_ease-out] flex-col">
          <Loaded {...content} />
        </div>
      )}
    </div>
  )
}

function Loaded({ hasFailed, onRetry, keyword, ...list }: Omit<Props, 'isLoading'>) {
  const { formatMessage } = useIntl()
  const isSearch = keyword !== ''
  if (hasFailed)
    return (
      <EmptyState
        icon={<CircleAlert />}
        title={formatMessage(messages.errorLoading)}
        text="Failed to load sessions. Please try again later."
      >
        <Button onClick={onRetry}>{formatMessage(messages.errorTryAgain)}</Button>
      </EmptyState>
    )
  if (list.sessions.length === 0 && !list.isLoadingMore)
    return (
      <EmptyState
        icon={isSearch ? <SearchX /> : <MessagesSquare />}
        title={formatMessage(isSearch ? messages.searchNoResults : messages.emptyTitle)}
        text={formatMessage(isSearch ? messages.searchNoResultsDesc : messages.emptyDescription)}
      />
    )
  // The key resets the scroll position for each new search.
  return <HistoryList key={keyword} isSearch={isSearch} {...list} />
}

/** Covers the content with a placeholder that fades out once loading is done. */
function FadingSkeleton({ isLoading }: { isLoading: boolean }) {
  const [isShown, setIsShown] = useState(true)
  if (isLoading && !isShown) setIsShown(true)
  return (
    isShown && (
      <div
        aria-hidden
        onAnimationEnd={() => setIsShown(isLoading)}
        className={cn(
          'pointer-events-none absolute inset-0 overflow-hidden',
          !isLoading && 'animate-[fade-out_300ms_ease-out_forwards]',
        )}
      >
        <div className={pageColumn}>
          <HistorySkeleton />
        </div>
      </div>
    )
  )
}
