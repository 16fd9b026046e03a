import { splitAtMatches } from './searchTerms'

export const Highlighted = ({ text, query }: { text: string; query: string }) =>
  splitAtMatches(text, query).map((piece, index) =>
    index % 2 === 0 ? (
      piece
    ) : (
      <mark key={index} className="rounded-xs bg-background-warning/40 text-text-primary">
        {piece}
      </mark>
    ),
  )
