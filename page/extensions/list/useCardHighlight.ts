import { useCallback, useEffect, useState } from 'react'
import { useConfig } from '../../core/config/ConfigProvider'
import { highlightExtensionCard } from './highlightExtensionCard'

/** A dialog that closes gives back the focus first, which scrolls the page. */
const dialogPauseMs = 200

/** Shows where an extension has gone, as soon as it is listed. */
export function useCardHighlight(): (name: string) => void {
  const { extensionsList } = useConfig()
  const [wanted, setWanted] = useState<string>()
  const isListed = extensionsList.some(({ name }) => name === wanted)

  useEffect(() => {
    if (!isListed || wanted === undefined) return
    const timer = setTimeout(() => {
      highlightExtensionCard(wanted)
      setWanted(undefined)
    }, dialogPauseMs)
    return () => clearTimeout(timer)
  }, [isListed, wanted])
  return useCallback((name) => setWanted(name), [])
}
