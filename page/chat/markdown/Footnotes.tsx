import { type Definitions, numberedNotes } from './blocks/footnotesAndLinkTargets'
import { TokenGroupPage } from './elements/TokenGroupView'

/** Lists the footnotes that the text refers to. */
export function Footnotes({ definitions }: { definitions: Definitions }) {
  const labels = numberedNotes(definitions)
  if (labels.length === 0) return null
  return (
    <ol className="footnotes">
      {labels.map((label, index) => (
        <li key={label} data-note={index + 1}>
          <TokenGroupPage groups={definitions.notes[label] ?? []} />
        </li>
      ))}
    </ol>
  )
}
