import { useLayoutEffect, useRef } from 'react'
import type { Block } from '../blocks/blocks'
import { ScrollingTable } from './ScrollingTable'
import { TokenGroupPage, TokenGroupView } from './TokenGroupView'

/** Number of pages whose rows determine the column widths. */
const measuredPages = 4

const firstCells = (body: Element | undefined) => [
  ...(body?.querySelectorAll<HTMLElement>('tr:first-child > td') ?? []),
]

/** Gives the columns of all later table bodies the widths of the first body. */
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
 * Renders a table. Browsers repeat the layout of a whole table for every new row, so the later rows
 * of a long table are in bodies with a separate layout and the column widths of the first rows.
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
      <TokenGroupView tokens={head} />
      {rows.length > 0 && (
        <tbody ref={beginning}>
          {rows.slice(0, measuredPages).map((page, index) => (
            <TokenGroupPage key={index} groups={page} />
          ))}
        </tbody>
      )}
      {later.map((page, index) => (
        <tbody key={index}>
          <TokenGroupPage groups={page} />
        </tbody>
      ))}
    </ScrollingTable>
  )
}
