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
interface RenderedParts {
  head: number
  tail: number
}

/** Returns the messages to be rendered after the last batch. */
const findGoal = (count: number, showAll: boolean): RenderedParts =>
  countHidden(count, showAll) > 0
    ? { head: headLength, tail: count - tailLength }
    : { head: 0, tail: 0 }

const startWithNewest = (count: number, atOnce: number): RenderedParts => ({
  head: 0,
  tail: Math.max(0, count - atOnce),
})

function isAllRendered({ head, tail }: RenderedParts, count: number, showAll: boolean) {
  const goal = findGoal(count, showAll)
  return head >= goal.head && tail <= Math.max(goal.tail, head)
}

/** Adds the next batch, from newest to oldest. */
function addBatch(
  { head, tail }: RenderedParts,
  { count, showAll, batchSize }: { count: number; showAll: boolean; batchSize: number },
): RenderedParts {
  const goal = findGoal(count, showAll)
  const end = Math.max(goal.tail, head)
  return tail > end
    ? { head, tail: Math.max(end, tail - batchSize) }
    : { head: goal.head, tail: goal.tail }
}

/** Adapts to a new length of the conversation. New messages are always rendered at once. */
function adaptToLength(
  rendered: RenderedParts,
  { before, after, showAll }: { before: number; after: number; showAll: boolean },
): RenderedParts {
  const goal = findGoal(after, showAll)
  if (isAllRendered(rendered, before, showAll)) return goal
  return {
    head: Math.min(rendered.head, after),
    tail: Math.min(after, Math.max(rendered.tail, goal.tail)),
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
export function useRenderedParts(count: number, { atOnce, batchSize, batchDelay }: Pace) {
  const [showAll, setShowAll] = useState(false)
  const [state, setState] = useState({ count, rendered: startWithNewest(count, atOnce) })
  let { rendered } = state
  if (count !== state.count) {
    // A jump this large means that a conversation was loaded.
    const wasLoaded = count > state.count + atOnce
    rendered = wasLoaded
      ? startWithNewest(count, atOnce)
      : adaptToLength(rendered, { before: state.count, after: count, showAll })
    setState({ count, rendered })
  }

  const isComplete = isAllRendered(rendered, count, showAll)
  useEffect(() => {
    if (isComplete) return
    const size = showAll ? Math.max(batchSize, Math.ceil(count / mostSteps)) : batchSize
    const renderMore = () =>
      setState({ count, rendered: addBatch(rendered, { count, showAll, batchSize: size }) })
    return afterNextFrame(renderMore, batchDelay)
  }, [count, rendered, showAll, isComplete, batchSize, batchDelay])

  return {
    rendered,
    showAll,
    isComplete,
    /** Shows the hidden messages too, in batches. */
    showHidden: () => setShowAll(true),
    /** Shows all messages in a single render. */
    renderAllAtOnce() {
      setShowAll(true)
      setState({ count, rendered: { head: 0, tail: 0 } })
    },
  }
}
