import type { ReactNode } from 'react'

/** A table that scrolls sideways where it is wider than the text. */
export function ScrollingTable({ children }: { children?: ReactNode }) {
  return (
    <div className="table-scroll">
      <table>{children}</table>
    </div>
  )
}
