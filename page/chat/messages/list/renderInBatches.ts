import { countHidden, headLength, tailLength } from './hiddenMessages'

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
export const startDrawing = (count: number, atOnce: number): DrawnMessages => ({
  head: 0,
  tail: Math.max(0, count - atOnce),
})

export function isAllDrawn({ head, tail }: DrawnMessages, count: number, showAll: boolean) {
  const goal = findGoal(count, showAll)
  return head >= goal.head && tail <= Math.max(goal.tail, head)
}

/** Adds the next batch, from newest to oldest. */
export function drawMore(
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
export function followLength(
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
