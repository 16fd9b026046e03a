import { ExternalLink } from './ExternalLink'

/** Numbered steps. Addresses in their texts become links, and `backticks` mark code. */
export function SetupSteps({ steps }: { steps: readonly string[] }) {
  return (
    <ol className="list-decimal space-y-1.5 pl-5 text-sm text-text-quiet [overflow-wrap:anywhere]">
      {steps.map((step) => (
        <li key={step} className="whitespace-pre-line">
          {step.split(/(`[^`]+`|https?:\/\/\S+)/).map(renderPiece)}
        </li>
      ))}
    </ol>
  )
}

/** The texts are split so that every second piece is code or an address. */
function renderPiece(piece: string, index: number) {
  if (index % 2 === 0) return piece
  const key = `${index} ${piece}`
  if (!piece.startsWith('`')) return <ExternalLink key={key} href={piece} />
  return (
    <code
      key={key}
      className="break-all rounded bg-background-secondary px-1 py-0.5 font-mono text-text-primary text-xs"
    >
      {piece.slice(1, -1)}
    </code>
  )
}
