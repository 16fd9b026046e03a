import { useEffect, useState } from 'react'
import { drawMore, followLength, isAllDrawn, startDrawing } from './renderInBatches'

interface Pace {
  /** Number of messages in the first render. */
  atOnce: number
  batchSize: number
  /** Milliseconds between two batches. */
  batchDelay: number
}

/** Maximum number of batches, whatever the length of the conversation. */
const mostSteps = 100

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
