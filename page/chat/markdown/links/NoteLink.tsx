import type { MouseEvent } from 'react'

/** The number of a footnote. A click shows the footnote at the end of the text. */
export function NoteLink({ href: number }: { href: string }) {
  const show = ({ currentTarget }: MouseEvent) => {
    const note = currentTarget.closest('.markdown')?.querySelector(`[data-note="${number}"]`)
    note?.scrollIntoView({ block: 'nearest' })
  }
  return (
    <sup>
      <button type="button" className="note-link" onClick={show}>
        {number}
      </button>
    </sup>
  )
}
