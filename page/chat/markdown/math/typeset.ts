import katex from 'katex'

export const errorColor = '#cc0000'
/** In lines of text. Whatever asks for more room than a window has is no formula. */
const greatestHeight = 60
/** Thousands of elements, which take the browser a good part of a second. */
const mostHtml = 300_000

/** The formula as HTML; empty where it is no TeX. */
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

/** How much HTML of formulas the browser gets at once, so that the window always answers. */
const portion = 200_000
let room = portion
const waiting = new Set<() => void>()
let isRefilling = false

function refillSoon() {
  if (isRefilling) return
  isRefilling = true
  // Once the browser has shown what it has, and done what else has come up.
  requestAnimationFrame(() => setTimeout(refill))
}

function refill() {
  isRefilling = false
  room = portion
  for (const proceed of waiting) {
    if (room <= 0) return refillSoon()
    waiting.delete(proceed)
    proceed()
  }
}

export function typeset(tex: string, displayMode: boolean): string {
  const html = toHtml(tex, displayMode)
  room -= html.length
  refillSoon()
  return html
}

export const canTypeset = () => room > 0

/** Calls back when there is room for the formula. Returns what calls that off. */
export function waitForRoom(proceed: () => void): () => void {
  waiting.add(proceed)
  refillSoon()
  return () => void waiting.delete(proceed)
}
