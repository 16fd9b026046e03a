import { useEffect, useState } from 'react'
import { countHidden, headLength, tailLength } from './hiddenMessages'

interface Pace {
  /** Number of messages in the first render. */
  atOnce: number
  batchSize: number
  /** Milliseconds between two batches. */
  batchDelay: number
}

export const usualPace: Pace = { atOnce: 50, batchSize: 5, batchDelay: 20 }

/** Maximum number of batches, whatever the length of the conversation. */
const mostSteps = 100

/** The rendered messages: those before index `head` and those from index `tail` on. */
interface DrawnMessages {
  head: number
  tail: number
}

/** Returns the messages to be rendered after the last batch. */
const findGoal = (count: number, showAll: boolean): DrawnMessages =>
  countHidden(count, showAll) > 0
    ? { head: headLength, tail: count - tailLength }
    : { head: 0, tail: 0 }

/** Begins with the `atOnce` newest messages. */
const startDrawing = (count: number, atOnce: number): DrawnMessages => ({
  head: 0,
  tail: Math.max(0, count - atOnce),
})

function isAllDrawn({ head, tail }: DrawnMessages, count: number, showAll: boolean) {
  const goal = findGoal(count, showAll)
  return head >= goal.head && tail <= Math.max(goal.tail, head)
}

/** Adds the next batch, from newest to oldest. */
function drawMore(
  { head, tail }: DrawnMessages,
  { count, showAll, batchSize }: { count: number; showAll: boolean; batchSize: number },
): DrawnMessages {
  const goal = findGoal(count, showAll)
  const end = Math.max(goal.tail, head)
  return tail > end
    ? { head, tail: Math.max(end, tail - batchSize) }
    : { head: goal.head, tail: goal.tail }
}

/** Adapts to a new length of the conversation. New messages are always rendered at once. */
function followLength(
  drawn: DrawnMessages,
  { before, after, showAll }: { before: number; after: number; showAll: boolean },
): DrawnMessages {
  const goal = findGoal(after, showAll)
  if (isAllDrawn(drawn, before, showAll)) return goal
  return {
    head: Math.min(drawn.head, after),
    tail: Math.min(after, Math.max(drawn.tail, goal.tail)),
  }
}

/** Runs an action after the next frame was painted. Returns a function that cancels it. */
function afterNextFrame(action: () => void, delay: number): () => void {
  let timer: ReturnType<typeof setTimeout>
  const frame = requestAnimationFrame(() => {
    timer = setTimeout(action, delay)
  })
  return () => {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
  }
}

/** Renders a long conversation in batches, so that its newest messages appear at once. */
export function useDrawnMessages(count: number, { atOnce, batchSize, batchDelay }: Pace) {
  const [showAll, setShowAll] = useState(false)
  const [drawing, setDrawing] = useState({ count, drawn: startDrawing(count, atOnce) })
  let { drawn } = drawing
  if (count !== drawing.count) {
    const isOther = count > drawing.count + atOnce
    drawn = isOther
      ? startDrawing(count, atOnce)
      : followLength(drawn, { before: drawing.count, after: count, showAll })
    setDrawing({ count, drawn })
  }

  const isComplete = isAllDrawn(drawn, count, showAll)
  useEffect(() => {
    if (isComplete) return
    const size = showAll ? Math.max(batchSize, Math.ceil(count / mostSteps)) : batchSize
    const draw = () =>
      setDrawing({ count, drawn: drawMore(drawn, { count, showAll, batchSize: size }) })
    return afterNextFrame(draw, batchDelay)
  }, [count, drawn, showAll, isComplete, batchSize, batchDelay])

  return {
    drawn,
    showAll,
    isComplete,
    /** Shows the hidden messages too, in batches. */
    showEverything: () => setShowAll(true),
    /** Shows all messages in a single render. */
    drawEverything() {
      setShowAll(true)
      setDrawing({ count, drawn: { head: 0, tail: 0 } })
    },
  }
}
