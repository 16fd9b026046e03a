import { type Definitions, numberedNotes } from './blocks/definitions'
import { StretchPage } from './elements/StretchView'

/** The footnotes that a text refers to, below it. */
export function Footnotes({ definitions }: { definitions: Definitions }) {
  const labels = numberedNotes(definitions)
  if (labels.length === 0) return null
  return (
    <ol className="footnotes">
      {labels.map((label, index) => (
        <li key={label} data-note={index + 1}>
          <StretchPage stretches={definitions.notes[label] ?? []} />
        </li>
      ))}
    </ol>
  )
}
