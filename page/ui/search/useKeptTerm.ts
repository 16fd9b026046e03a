import { useEffect, useEffectEvent, useState } from 'react'
import { createPageMemory, currentPage } from '../pageMemory'

const terms = createPageMemory<string>()

/** Search term of a page's list. A user who comes back to the page finds the search still open. */
export function useKeptTerm() {
  const [page] = useState(currentPage)
  const [term, setTerm] = useState(() => terms.recall(page) ?? '')
  const keep = useEffectEvent(() => terms.keep(page, term))
  useEffect(() => () => keep(), [])
  return [term, setTerm] as const
}
