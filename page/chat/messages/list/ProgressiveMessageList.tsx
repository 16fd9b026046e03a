import { type ReactNode, use, useEffect, useEffectEvent, useRef } from 'react'
import { useToday } from '../../../core/hooks/useToday'
import { cn } from '../../../ui/cn'
import { IsSearching } from '../../../ui/search/SearchContainer'
import { Today } from '../content/useMessageTime'
import { HiddenMessagesLine, LoadingLine } from './GapLine'
import { countHidden } from './hiddenMessages'
import { useRenderedParts, usualPace } from './renderInBatches'
import { type ShownConversation, useMessageRows } from './useMessageRows'

interface Props extends ShownConversation {
  batchSize?: number
  /** Milliseconds between two batches. */
  batchDelay?: number
  /** Conversations up to this length are rendered at once. */
  showLoadingThreshold?: number
  /** Called once for each length of the conversation, when all messages are rendered. */
  onRenderingComplete?: () => void
  /** Called with the number of hidden messages. */
  onDisplayWindowChange?: (hiddenCount: number) => void
}

/**
 * Renders a conversation in batches, starting with the newest messages. Hides the middle of a very
 * long one until the user asks for it.
 */
export function ProgressiveMessageList({
  batchSize = usualPace.batchSize,
  batchDelay = usualPace.batchDelay,
  showLoadingThreshold = usualPace.atOnce,
  onRenderingComplete,
  onDisplayWindowChange,
  ...conversation
}: Props) {
  const count = conversation.messages.length
  const pace = { atOnce: showLoadingThreshold, batchSize, batchDelay }
  const { rendered, showAll, isComplete, showHidden, renderAllAtOnce } = useRenderedParts(
    count,
    pace,
  )
  const hiddenCount = countHidden(count, showAll)
  const isLoading = hiddenCount === 0 && !isComplete
  useOpenedSearch(() => {
    if (isLoading) renderAllAtOnce()
    else if (hiddenCount > 0) showHidden()
  })
  useRenderingComplete(`${conversation.sessionId}:${count}`, isComplete, onRenderingComplete)
  useEffect(() => onDisplayWindowChange?.(hiddenCount), [hiddenCount, onDisplayWindowChange])

  const today = useToday()
  const renderRow = useMessageRows(conversation)
  const rows: ReactNode[] = []
  for (let index = 0; index < rendered.head; index += 1) rows.push(renderRow(index))
  if (isLoading) {
    const renderedCount = rendered.head + count - rendered.tail
    rows.push(<LoadingLine key="gap" renderedCount={renderedCount} totalCount={count} />)
  } else if (hiddenCount > 0 && isComplete) {
    rows.push(<HiddenMessagesLine key="gap" count={hiddenCount} onShowAll={showHidden} />)
  }
  for (let index = rendered.tail; index < count; index += 1) rows.push(renderRow(index))
  const isVast = showAll && countHidden(count, false) > 0
  // The negative margin cancels the first row's top margin.
  return (
    <Today value={today}>
      <div className={cn('-mt-4', isVast && 'all-messages')}>{rows}</div>
    </Today>
  )
}

/** Calls `onOpen` when the user opens the search, which needs all messages rendered. */
function useOpenedSearch(onOpen: () => void) {
  const isSearching = use(IsSearching)
  const callOnOpen = useEffectEvent(onOpen)
  useEffect(() => {
    if (isSearching) callOnOpen()
  }, [isSearching])
}

const settleMs = 50

/** Calls back once per key, when everything is rendered and nothing has changed for `settleMs`. */
function useRenderingComplete(key: string, isComplete: boolean, callback?: () => void) {
  const reportedKey = useRef<string>(undefined)
  const onComplete = useEffectEvent(() => callback?.())
  useEffect(() => {
    if (!isComplete || reportedKey.current === key) return
    const timer = setTimeout(() => {
      reportedKey.current = key
      onComplete()
    }, settleMs)
    return () => clearTimeout(timer)
  }, [key, isComplete])
}
