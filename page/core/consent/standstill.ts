/** How long a button must have stood still in sight before it takes a click, in milliseconds. */
const standstillMs = 700
/** A shift of so few pixels leads no click to another button. */
const tolerance = 2

type Place = Pick<DOMRect, 'x' | 'y'>

/**
 * Follows where something is in sight; told nothing while it is covered or out of sight. Answers
 * whether it has stood there for long enough for the user to have meant it.
 */
export function createStandstill() {
  let place: Place | undefined
  let since = 0
  return (seen: Place | undefined, now: number): boolean => {
    const hasMoved =
      !place ||
      !seen ||
      Math.abs(place.x - seen.x) > tolerance ||
      Math.abs(place.y - seen.y) > tolerance
    if (hasMoved) {
      place = seen
      since = now
    }
    return seen !== undefined && now - since >= standstillMs
  }
}

/** Nothing where something else would take the click. */
export function findUncovered(element: Element): DOMRect | undefined {
  const box = element.getBoundingClientRect()
  const middle = box.y + box.height / 2
  const isUncovered = [box.left + 4, box.x + box.width / 2, box.right - 4].every((x) =>
    element.contains(document.elementFromPoint(x, middle)),
  )
  return isUncovered ? box : undefined
}
