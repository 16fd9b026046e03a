import type { ReactNode } from 'react'

interface Props {
  className?: string
  children?: ReactNode
}

/** A table that scrolls sideways if it is wider than the text. */
export function ScrollingTable({ className, children }: Props) {
  return (
    <div className="table-scroll">
      <table className={className}>{children}</table>
    </div>
  )
}
