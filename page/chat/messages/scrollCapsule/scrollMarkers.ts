import { cut } from '../../../core/shorten'

/** Marker for one of the user's messages. */
export interface ScrollMarker {
  /** Index of the message in the conversation. */
  anchor: number
  /** Distance in pixels from the top of the scrolled content. */
  top: number
  /** Scroll position of the message, from 0 (top) to 1 (bottom). */
  ratio: number
  preview: string
}

const spacing = 9
const previewLength = 60

export const clampToUnit = (value: number) => Math.min(1, Math.max(0, value))

export const getScrollRange = (viewport: HTMLElement) =>
  Math.max(1, viewport.scrollHeight - viewport.clientHeight)

export const getTopInside = (viewport: HTMLElement, element: Element) =>
  element.getBoundingClientRect().top - viewport.getBoundingClientRect().top + viewport.scrollTop

/** Returns the first words of the user's text, without the time below it. */
function previewOf(row: HTMLElement): string {
  const message = row.querySelector('.markdown')
  if (!message) return ''
  const texts = document.createTreeWalker(message, NodeFilter.SHOW_TEXT)
  let preview = ''
  while (preview.length < previewLength && texts.nextNode())
    preview = `${preview} ${texts.currentNode.textContent}`.replace(/\s+/g, ' ').trim()
  return cut(preview, previewLength)
}

export function collectUserMessageMarkers(viewport: HTMLElement): ScrollMarker[] {
  const range = getScrollRange(viewport)
  const markers: ScrollMarker[] = []
  for (const row of viewport.querySelectorAll<HTMLElement>('[data-message-role="user"]')) {
    // Tool results are also messages with the role `user`, but have no visible content.
    if (row.getBoundingClientRect().height < 2) continue
    const index = Number(row.dataset.messageIndex ?? Number.NaN)
    const top = getTopInside(viewport, row)
    markers.push({
      anchor: Number.isFinite(index) ? index : markers.length,
      top,
      ratio: clampToUnit(top / range),
      preview: previewOf(row),
    })
  }
  return markers
}

/** Drops markers until the rest fits without overlap. Keeps the first and the last. */
export function thinMarkers(markers: readonly ScrollMarker[], height: number): ScrollMarker[] {
  const capacity = Math.floor(height / spacing) + 1
  if (markers.length <= capacity) return [...markers]
  const step = (markers.length - 1) / Math.max(1, capacity - 1)
  const kept = Array.from({ length: capacity }, (_, place) => markers[Math.round(place * step)])
  return kept.filter((marker) => marker !== undefined)
}

/** Returns the offset of each marker in pixels, at least `spacing` apart. */
export function layoutMarkers(markers: readonly ScrollMarker[], height: number): number[] {
  const spread = (positions: number[]) => {
    let lowest = Number.NEGATIVE_INFINITY
    return positions.map((position) => {
      const place = Math.max(position, lowest)
      lowest = place + spacing
      return place
    })
  }
  const positions = spread(markers.map(({ ratio }) => ratio * height))
  const overflow = (positions.at(-1) ?? 0) - height
  return overflow > 0
    ? spread(positions.map((position) => Math.max(0, position - overflow)))
    : positions
}
