import { memo } from 'react'
import type { CodeLine, CodePiece } from './highlighter'

const lineBreak: CodePiece = { text: '\n' }

function joinPieces(lines: readonly CodeLine[]): CodePiece[] {
  const joined: CodePiece[] = []
  for (const piece of lines.flatMap((line) => [...line, lineBreak])) {
    const last = joined.at(-1)
    if (last && last.colour === piece.colour) last.text += piece.text
    else joined.push({ ...piece })
  }
  return joined
}

/** A page of code with its own layout, which adding lines to later pages doesn't affect. */
export const CodeLines = memo(function CodeLines({ lines }: { lines: readonly CodeLine[] }) {
  return (
    <span className="code-lines">
      {joinPieces(lines).map(({ text, colour }, index) =>
        colour ? (
          <span key={index} className={`code-${colour}`}>
            {text}
          </span>
        ) : (
          text
        ),
      )}
    </span>
  )
})
