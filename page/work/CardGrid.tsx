import { type Key, type ReactNode, useRef } from 'react'
import { useNearView } from '../core/hooks/useNearView'
import { cn } from '../ui/cn'

/** Cards per chunk. A multiple of 1 to 6, so that each chunk ends with a full row. */
const chunkSize = 60

export interface CardGridProps<Item> {
  items: readonly Item[]
  keyOf?: (item: Item, at: number) => Key
  /** Renders an item's card, which fills its grid cell. */
  children: (item: Item) => ReactNode
}

interface Props<Item> extends CardGridProps<Item> {
  /** Classes of the grid, and of its cells, which all have the same height. */
  gridClass: string
  cellClass: string
}

/** Grid for thousands of cards. Chunks far out of view only reserve their space. */
export function CardGrid<Item>({ items, ...grid }: Props<Item>) {
  const chunks = Array.from({ length: Math.ceil(items.length / chunkSize) }, (_, at) =>
    items.slice(at * chunkSize, (at + 1) * chunkSize),
  )
  return (
    <div className="flex flex-col gap-3">
      {chunks.map((items, at) => (
        <Chunk key={at} {...grid} items={items} />
      ))}
    </div>
  )
}

function Chunk<Item>({ items, keyOf, children, gridClass, cellClass }: Props<Item>) {
  const list = useRef<HTMLUListElement>(null)
  const isNear = useNearView(list)
  return (
    <ul ref={list} className={cn('grid gap-3', gridClass)}>
      {items.map((item, at) => (
        <li key={keyOf?.(item, at) ?? at} className={cn('*:h-full', cellClass)}>
          {isNear && children(item)}
        </li>
      ))}
    </ul>
  )
}
