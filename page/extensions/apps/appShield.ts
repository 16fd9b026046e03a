import { standstillMs } from '../../core/consent/standstill'

const px = (length: number) => `${length}px`

/**
 * Keeps clicks from an app for a moment, except where it was before: the user may have aimed them at
 * what the app now covers.
 */
function shield(app: Element, before = new DOMRect()): void {
  // A field takes the focus and the keys after such a click. Otherwise the composer would get what the
  // user types into the app.
  const cover = document.createElement('input')
  cover.readOnly = true
  cover.tabIndex = -1
  cover.ariaHidden = 'true'
  cover.className = 'absolute inset-0 size-full cursor-default opacity-0'
  app.append(cover)

  const end = performance.now() + standstillMs
  const follow = () => {
    if (performance.now() >= end) {
      cover.style.pointerEvents = 'none'
      if (document.activeElement === cover) cover.addEventListener('blur', () => cover.remove())
      else cover.remove()
      return
    }
    // The conversation may scroll meanwhile.
    const { x, y } = cover.getBoundingClientRect()
    const [left, right] = [px(before.left - x), px(before.right - x)]
    const [top, bottom] = [px(before.top - y), px(before.bottom - y)]
    const hole = `${left} ${top}, ${right} ${top}, ${right} ${bottom}, ${left} ${bottom}, ${left} ${top}`
    cover.style.clipPath = `polygon(evenodd, 0 0, 100% 0, 100% 100%, 0 100%, 0 0, ${hole})`
    requestAnimationFrame(follow)
  }
  follow()
}

/** Call this when an app has appeared, with an element in it. */
export function shieldApp(element: Element): void {
  const app = element.closest('[data-mcp-app]')
  if (app) shield(app)
}

/**
 * Call this before an app floats or changes its height by itself. That can also put another app
 * under the pointer.
 */
export function shieldNewAreas(): void {
  for (const app of document.querySelectorAll('[data-mcp-app]'))
    if (app.checkVisibility()) shield(app, app.getBoundingClientRect())
}
