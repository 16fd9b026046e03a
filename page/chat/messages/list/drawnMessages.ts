export const headLength = 20
export const tailLength = 200

/** The messages before `head` and those from `tail` on. Between them there may be a gap. */
interface DrawnMessages {
  head: number
  tail: number
}

/** How many messages of a long conversation are left out until the user asks for them. */
export const countHidden = (count: number, showAll: boolean) =>
  showAll ? 0 : Math.max(0, count - headLength - tailLength)

/** What is drawn in the end. */
const findGoal = (count: number, showAll: boolean): DrawnMessages =>
  countHidden(count, showAll) > 0
    ? { head: headLength, tail: count - tailLength }
    : { head: 0, tail: 0 }

/** The newest messages come first. */
export const startDrawing = (count: number, atOnce: number): DrawnMessages => ({
  head: 0,
  tail: Math.max(0, count - atOnce),
})

export function isAllDrawn({ head, tail }: DrawnMessages, count: number, showAll: boolean) {
  const goal = findGoal(count, showAll)
  return head >= goal.head && tail <= Math.max(goal.tail, head)
}

/** Goes on from the newest to the oldest. */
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

/** What stays drawn when the conversation changes its length. New messages never have to wait. */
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
