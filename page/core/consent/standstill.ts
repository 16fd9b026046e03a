/** How long a button must have stayed in view and in place to take a click, in milliseconds. */
export const standstillMs = 700

/** Largest ignored movement in pixels: too small to put another button under the pointer. */
const tolerance = 2

type Place = Pick<DOMRect, 'x' | 'y'>

/**
 * Tracks an element's position, given as undefined while it is covered or out of view. Returns
 * whether the element has stayed in place for `standstillMs`. Movements caused by the user don't
 * count, such as when a form grows with the text typed in it.
 */
export function createStandstill() {
  let place: Place | undefined
  let since = 0
  return (seen: Place | undefined, now: number, isMovedByUser = false): boolean => {
    const hasMoved =
      !place ||
      !seen ||
      Math.abs(place.x - seen.x) > tolerance ||
      Math.abs(place.y - seen.y) > tolerance
    if (hasMoved) {
      if (!isMovedByUser || !place || !seen) since = now
      place = seen
    }
    return seen !== undefined && now - since >= standstillMs
  }
}

/** The element's box; undefined when something else would take a click on it. */
export function findUncovered(element: Element): DOMRect | undefined {
  const box = element.getBoundingClientRect()
  const middle = box.y + box.height / 2
  const isUncovered = [box.left + 4, box.x + box.width / 2, box.right - 4].every((x) =>
    element.contains(document.elementFromPoint(x, middle)),
  )
  return isUncovered ? box : undefined
}
