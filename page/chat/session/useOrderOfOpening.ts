import { useState } from 'react'

/**
 * Sorts the open chats by the time at which they were opened. Their elements then never move in the
 * document, which would reload the MCP apps in them and leave those empty.
 */
export function useOrderOfOpening(open: readonly string[]): readonly string[] {
  const [known, setKnown] = useState(open)
  const isSame = known.length === open.length && open.every((id) => known.includes(id))
  if (isSame) return known
  const kept = known.filter((id) => open.includes(id))
  const ordered = [...kept, ...open.filter((id) => !known.includes(id))]
  setKnown(ordered)
  return ordered
}
