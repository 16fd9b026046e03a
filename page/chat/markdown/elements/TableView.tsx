import { useLayoutEffect, useRef } from 'react'
import type { Block } from '../blocks/blocks'
import { ScrollingTable } from './ScrollingTable'
import { StretchPage, StretchView } from './StretchView'

/** So many pages of rows decide how wide the columns are. */
const measuredPages = 4

const firstCells = (body: Element | undefined) => [
  ...(body?.querySelectorAll<HTMLElement>('tr:first-child > td') ?? []),
]

/** Gives each later body of a table the columns of the first one. */
function alignColumns([first, ...later]: Iterable<HTMLElement>) {
  const widths = firstCells(first).map((cell) => cell.getBoundingClientRect().width)
  const total = widths.reduce((sum, width) => sum + width, 0)
  for (const body of later) {
    body.style.setProperty('--width', `${total}px`)
    firstCells(body).forEach((cell, column) => {
      cell.style.setProperty('--width', `${widths[column]}px`)
    })
  }
}

/**
 * The browser lays out a whole table for each row that is added. Most rows of a long one stand in
 * bodies that it lays out on their own, in columns as wide as at the beginning.
 */
export function TableView({ head, rows }: Extract<Block, { kind: 'table' }>) {
  const beginning = useRef<HTMLTableSectionElement>(null)
  const later = rows.slice(measuredPages)

  useLayoutEffect(() => {
    const table = beginning.current?.parentElement
    if (later.length === 0 || !(table instanceof HTMLTableElement)) return
    const align = () => alignColumns(table.tBodies)
    align()
    const sizes = new ResizeObserver(align)
    for (const cell of firstCells(table.tBodies[0])) sizes.observe(cell)
    return () => sizes.disconnect()
  }, [later.length])

  return (
    <ScrollingTable className={later.length > 0 ? 'long-table' : undefined}>
      <StretchView tokens={head} />
      {rows.length > 0 && (
        <tbody ref={beginning}>
          {rows.slice(0, measuredPages).map((page, index) => (
            <StretchPage key={index} stretches={page} />
          ))}
        </tbody>
      )}
      {later.map((page, index) => (
        <tbody key={index}>
          <StretchPage stretches={page} />
        </tbody>
      ))}
    </ScrollingTable>
  )
}
