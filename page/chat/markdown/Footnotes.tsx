import type { Definitions } from './blocks/footnotesAndLinkTargets'
import { TokenGroupPage } from './elements/TokenGroupView'

/** Labels of the footnotes to show, in order of their numbers, which start at 1. */
export const numberedNotes = ({ notes, mentions }: Definitions) =>
  [...new Set(mentions)].filter((label) => notes[label])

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
