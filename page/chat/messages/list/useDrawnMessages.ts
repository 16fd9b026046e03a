import { useEffect, useState } from 'react'
import { drawMore, followLength, isAllDrawn, startDrawing } from './drawnMessages'

interface Pace {
  /** How many messages are drawn at once. */
  atOnce: number
  batchSize: number
  /** In milliseconds. */
  batchDelay: number
}

/** However long a conversation is, it is there after so many steps. */
const mostSteps = 100

/** Lets the browser show first what is there. Returns what calls the action off. */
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

/** Draws a long conversation step by step, so that its newest messages show at once. */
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
    /** Leaves nothing out any more. */
    showEverything: () => setShowAll(true),
    /** The same, without a pause. */
    drawEverything() {
      setShowAll(true)
      setDrawing({ count, drawn: { head: 0, tail: 0 } })
    },
  }
}
