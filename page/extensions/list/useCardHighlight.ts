import { useCallback, useEffect, useState } from 'react'
import { useConfig } from '../../core/config/ConfigProvider'
import { highlightExtensionCard } from './highlightExtensionCard'

/** Waits for closing dialogs, in milliseconds: they restore the focus, which scrolls too. */
const dialogPauseMs = 200

/** Returns a function that highlights an extension's card as soon as it is listed. */
export function useCardHighlight(): (name: string) => void {
  const { extensionsList } = useConfig()
  const [pendingName, setPendingName] = useState<string>()
  const isListed = extensionsList.some(({ name }) => name === pendingName)

  useEffect(() => {
    if (!isListed || pendingName === undefined) return
    const timer = setTimeout(() => {
      highlightExtensionCard(pendingName)
      setPendingName(undefined)
    }, dialogPauseMs)
    return () => clearTimeout(timer)
  }, [isListed, pendingName])
  return useCallback((name) => setPendingName(name), [])
}
