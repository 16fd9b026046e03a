import type { Definitions } from './blocks/footnotesAndLinkTargets'
import { TokenGroupPage } from './elements/TokenGroupView'

/**
 * Labels of the footnotes to show, in order of their numbers, which start at 1. A text that is still
 * growing defines its footnotes at the end, so they are numbered before.
 */
export const numberedNotes = ({ notes, mentions }: Definitions, isGrowing = false) =>
  [...new Set(mentions)].filter((label) => notes[label] || (isGrowing && /^\^\w+$/.test(label)))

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
