/*
 * Splits a list into pages, renders the first one at once and each other one when it comes into
 * view. Until then an empty box of estimated height takes its place.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react'

const pageLength = 100
/**
 * Pixels for an entry of one line. Open or wrapped entries are taller, so the estimate is a lower
 * one.
 */
const lineHeight = 20

interface Props<Item> {
  items: readonly Item[]
  draw: (item: Item) => ReactNode
}

/**
 * Renders a list page by page when it scrolls into view, since sessions have thousands of entries.
 */
export function LongList<Item>({ items, draw }: Props<Item>) {
  // 250 items give the starts 0, 100 and 200, with 50 items on the last page.
  const starts = Array.from(
    { length: Math.ceil(items.length / pageLength) },
    (_, page) => page * pageLength,
  )
  return starts.map((start) => (
    <Page
      key={start}
      items={items.slice(start, start + pageLength)}
      draw={draw}
      isFirst={start === 0}
    />
  ))
}

function Page<Item>({ items, draw, isFirst }: Props<Item> & { isFirst: boolean }) {
  const place = useRef<HTMLDivElement>(null)
  const [isReached, setIsReached] = useState(isFirst)
  useEffect(() => {
    if (isReached || !place.current) return
    const view = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) setIsReached(true)
    })
    view.observe(place.current)
    return () => view.disconnect()
  }, [isReached])
  // Nothing sets the flag back, so a page stays rendered once it was reached.
  if (isReached) return items.map(draw)
  return <div ref={place} style={{ height: items.length * lineHeight }} />
}
