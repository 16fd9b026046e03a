import { type ReactNode, use, useEffect, useEffectEvent, useRef } from 'react'
import { dayKey } from '../../../core/localTime'
import { cn } from '../../../ui/cn'
import { IsSearching } from '../../../ui/search/SearchContainer'
import { Today } from '../content/messageTime'
import { countHidden } from './drawnMessages'
import { HiddenMessagesLine, LoadingLine } from './GapLine'
import { useDrawnMessages } from './useDrawnMessages'
import { type ShownConversation, useMessageRows } from './useMessageRows'

interface Props extends ShownConversation {
  batchSize?: number
  /** In milliseconds. */
  batchDelay?: number
  /** A conversation of up to this length is drawn at once. */
  showLoadingThreshold?: number
  /** Told once for each length of the conversation, when all of it has been drawn. */
  onRenderingComplete?: () => void
  /** Told how many messages are left out. */
  onDisplayWindowChange?: (hiddenCount: number) => void
}

/** Draws a conversation, its newest messages first and the middle of a long one only on demand. */
export function ProgressiveMessageList({
  batchSize = 5,
  batchDelay = 20,
  showLoadingThreshold = 50,
  onRenderingComplete,
  onDisplayWindowChange,
  ...conversation
}: Props) {
  const count = conversation.messages.length
  const pace = { atOnce: showLoadingThreshold, batchSize, batchDelay }
  const { drawn, showAll, isComplete, showEverything, drawEverything } = useDrawnMessages(
    count,
    pace,
  )
  const hiddenCount = countHidden(count, showAll)
  const isLoading = hiddenCount === 0 && !isComplete
  useOpenedSearch(() => {
    if (isLoading) drawEverything()
    else if (hiddenCount > 0) showEverything()
  })
  useRenderingComplete(`${conversation.sessionId}:${count}`, isComplete, onRenderingComplete)
  useEffect(() => onDisplayWindowChange?.(hiddenCount), [hiddenCount, onDisplayWindowChange])

  const drawRow = useMessageRows(conversation)
  const rows: ReactNode[] = []
  for (let index = 0; index < drawn.head; index += 1) rows.push(drawRow(index))
  if (isLoading) {
    const renderedCount = drawn.head + count - drawn.tail
    rows.push(<LoadingLine key="gap" renderedCount={renderedCount} totalCount={count} />)
  } else if (hiddenCount > 0 && isComplete) {
    rows.push(<HiddenMessagesLine key="gap" count={hiddenCount} onShowAll={showEverything} />)
  }
  for (let index = drawn.tail; index < count; index += 1) rows.push(drawRow(index))
  const isVast = showAll && countHidden(count, false) > 0
  // The first row's space above doesn't count.
  return (
    <Today value={dayKey(new Date())}>
      <div className={cn('-mt-4', isVast && 'all-messages')}>{rows}</div>
    </Today>
  )
}

/** Whoever opens the search needs the whole conversation. */
function useOpenedSearch(onOpen: () => void) {
  const isSearching = use(IsSearching)
  const tell = useEffectEvent(onOpen)
  useEffect(() => {
    if (isSearching) tell()
  }, [isSearching])
}

const settleMs = 50

/** Calls back once for each key, as soon as all is drawn and nothing has changed for a moment. */
function useRenderingComplete(key: string, isComplete: boolean, callback?: () => void) {
  const toldOf = useRef<string>(undefined)
  const onComplete = useEffectEvent(() => callback?.())
  useEffect(() => {
    if (!isComplete || toldOf.current === key) return
    const timer = setTimeout(() => {
      toldOf.current = key
      onComplete()
    }, settleMs)
    return () => clearTimeout(timer)
  }, [key, isComplete])
}
