import { CircleAlert, MessagesSquare } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { HistoryList } from './HistoryList'
import { sessionsMessages as messages } from './messages'
import type { CardsProps } from './SessionCards'
import { HistorySkeleton } from './SessionSkeleton'
import type { HistoryState } from './sessionHistory'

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
      <Notice
        icon={<CircleAlert className="text-text-danger" />}
        title={formatMessage(messages.errorLoading)}
        text="Failed to load sessions. Please try again later."
      >
        <Button onClick={onRetry}>{formatMessage(messages.errorTryAgain)}</Button>
      </Notice>
    )
  if (list.sessions.length === 0 && !list.isLoadingMore)
    return (
      <Notice
        icon={<MessagesSquare className="text-text-secondary" />}
        title={formatMessage(isSearch ? messages.searchNoResults : messages.emptyTitle)}
        text={formatMessage(isSearch ? messages.searchNoResultsDesc : messages.emptyDescription)}
      />
    )
  // Another search begins at the top again.
  return <HistoryList key={keyword} isSearch={isSearch} {...list} />
}

interface NoticeProps {
  icon: ReactNode
  title: string
  text: string
  children?: ReactNode
}

const Notice = ({ icon, title, text, children }: NoticeProps) => (
  <div
    role="status"
    className="m-auto flex flex-col items-center gap-2 px-8 pb-24 text-center text-sm [&>svg]:size-10"
  >
    {icon}
    <p className="mt-2 font-medium text-base">{title}</p>
    <p className="mb-2 text-text-quiet">{text}</p>
    {children}
  </div>
)

/** Lies over the content until that has faded in. */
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
        <div className="mx-auto max-w-6xl px-8">
          <HistorySkeleton />
        </div>
      </div>
    )
  )
}
