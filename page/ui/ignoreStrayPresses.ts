import { pressable } from './pressable'
import { rowRemoval } from './removesRow'

/** How far apart the clicks of a double click may be, in milliseconds and pixels. */
const doubleClickMs = 500
const doubleClickPixels = 5

/**
 * Button, link or the like that an event hits. A label stands for its field, and everything else for
 * its layer: the application, or one of the dialogs and menus above it.
 */
function findPlace({ target }: Event): Element | null {
  if (!(target instanceof Element)) return null
  return target.closest(pressable) ?? target.closest('label')?.control ?? target.closest('body > *')
}

function ignore(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** What the first click of a double click hit. */
let clicked: Element | null = null
let lastPress = { button: 0, timeStamp: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
let isPressRepeated = false

/** Whether the event belongs to the second or a later press of a double click. */
function isRepeated(event: MouseEvent): boolean {
  if (event.type === 'pointerdown') {
    const { button, timeStamp, x, y } = event
    isPressRepeated =
      button === lastPress.button &&
      timeStamp - lastPress.timeStamp < doubleClickMs &&
      Math.hypot(x - lastPress.x, y - lastPress.y) < doubleClickPixels
    lastPress = { button, timeStamp, x, y }
  }
  // Pointer events don't count clicks.
  return event.type.startsWith('pointer') ? isPressRepeated : event.detail > 1
}

/** Whether a click belongs to where the first one was: to the same place, or to the next row. */
function isMeant(place: Element | null): boolean {
  if (place === clicked) return true
  // Buttons that remove their row ignore the second click of a double click themselves.
  return !!place?.matches(rowRemoval) && !!clicked?.matches(rowRemoval)
}

function ignoreStrayClick(event: MouseEvent): void {
  if (isRepeated(event)) {
    if (!isMeant(findPlace(event))) ignore(event)
  } else if (event.type === 'mousedown') clicked = findPlace(event)
}

let keyTarget: EventTarget | null = null

function ignoreHeldKey(event: KeyboardEvent): void {
  const { key, repeat, target } = event
  if (key !== 'Enter' && key !== ' ') return
  if (!repeat) keyTarget = target
  else if (target !== keyTarget || (target instanceof Element && target.matches(pressable)))
    ignore(event)
}

/**
 * Some people double-click everything, or hold Enter a little long. Ignores the second press if it
 * hits something else than the first, which has just brought it there: it would answer a dialog
 * that nobody has read, or close it. Double clicks on text or on one and the same button pass, so
 * words can be selected; screen readers only click once. Held keys press nothing.
 */
export function ignoreStrayPresses(): void {
  for (const type of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'])
    window.addEventListener(type, (event) => ignoreStrayClick(event as MouseEvent), true)
  window.addEventListener('keydown', ignoreHeldKey, true)
}
