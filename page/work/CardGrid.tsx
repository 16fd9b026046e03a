import { type Key, type ReactNode, useRef } from 'react'
import { useNearView } from '../core/useNearView'
import { cn } from '../ui/cn'

/** Fills whole rows, whether they have one card or five. */
const partLength = 60

export interface CardGridProps<Item> {
  items: readonly Item[]
  keyOf?: (item: Item, at: number) => Key
  /** Draws the card of an item, which fills its place. */
  children: (item: Item) => ReactNode
}

interface Props<Item> extends CardGridProps<Item> {
  /** The classes of the columns, and of the places, which are all of one height. */
  columns: string
  place: string
}

/** Cards that may be thousands. Far from sight there is only room for them. */
export function CardGrid<Item>({ items, ...part }: Props<Item>) {
  const parts = Array.from({ length: Math.ceil(items.length / partLength) }, (_, at) =>
    items.slice(at * partLength, (at + 1) * partLength),
  )
  return (
    <div className="flex flex-col gap-3">
      {parts.map((items, at) => (
        <Part key={at} {...part} items={items} />
      ))}
    </div>
  )
}

function Part<Item>({ items, keyOf, children, columns, place }: Props<Item>) {
  const list = useRef<HTMLUListElement>(null)
  const isNear = useNearView(list)
  return (
    <ul ref={list} className={cn('grid gap-3', columns)}>
      {items.map((item, at) => (
        <li key={keyOf?.(item, at) ?? at} className={cn('*:h-full', place)}>
          {isNear && children(item)}
        </li>
      ))}
    </ul>
  )
}
