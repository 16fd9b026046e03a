import type { MouseEvent } from 'react'

/** Footnote number in the text. A click scrolls to the footnote. */
export function NoteLink({ number }: { number: string }) {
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
