const longText = 16_000
const veryLongText = 100_000

/**
 * How long the drawing of a reply that streams in is left as it is, in milliseconds. What one
 * drawing took decides: an endless paragraph is laid out anew each time, and the window must have
 * most of its time for whoever works in it.
 */
export function drawingInterval({ length }: string, cost: number): number {
  if (length <= longText) return 50
  const longest = length <= veryLongText ? 400 : 5000
  return Math.min(Math.max(250, 6 * cost), longest)
}
