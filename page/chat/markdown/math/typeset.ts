import katex from 'katex'
import { greatestHeight, mostHtml } from './formulaLimits'

export const errorColor = '#cc0000'
/** Converts a formula to HTML. Empty if it is invalid or too large. */
function toHtml(tex: string, displayMode: boolean): string {
  try {
    const options = { displayMode, throwOnError: false, strict: false, errorColor, maxSize: 20 }
    const html = katex.renderToString(tex, options)
    if (html.length > mostHtml) return ''
    const heights = [...html.matchAll(/height:([\d.]+)em/g)]
    return heights.some(([, height]) => Number(height) > greatestHeight) ? '' : html
  } catch {
    return ''
  }
}

/** Characters of formula HTML rendered per frame, so that the window stays responsive. */
const htmlPerFrame = 200_000
let budget = htmlPerFrame
const waiting = new Set<() => void>()
let isRefilling = false

function refillSoon() {
  if (isRefilling) return
  isRefilling = true
  // Waits until the browser has painted and handled pending events.
  requestAnimationFrame(() => setTimeout(refill))
}

function refill() {
  isRefilling = false
  budget = htmlPerFrame
  for (const proceed of waiting) {
    if (budget <= 0) return refillSoon()
    waiting.delete(proceed)
    proceed()
  }
}

export function typeset(tex: string, displayMode: boolean): string {
  const html = toHtml(tex, displayMode)
  budget -= html.length
  refillSoon()
  return html
}

export const canTypeset = () => budget > 0

/** Calls `proceed` when another formula can be rendered. Returns a function that cancels. */
export function waitForBudget(proceed: () => void): () => void {
  waiting.add(proceed)
  refillSoon()
  return () => void waiting.delete(proceed)
}
