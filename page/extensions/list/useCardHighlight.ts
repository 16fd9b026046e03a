import { useCallback, useEffect, useState } from 'react'
import { useConfig } from '../../core/config/ConfigProvider'
import { gentleScroll } from '../../ui/reducedMotion'

/** DOM id of an extension's card, used to scroll to it. */
export const extensionCardId = (name: string): string => {
  const plain = name.normalize('NFD').replace(/\p{M}|['’]/gu, '')
  const words = plain.match(/\p{N}+|\p{Lu}*[\p{Ll}\p{Lo}\p{Lm}]+|\p{Lu}+/gu) ?? []
  return ['extension', ...words].join('-').toLowerCase()
}

const ringMs = 2000
const ring = '0 0 0 2px rgb(59 130 246 / 50%)'

/** Scrolls to the card of an extension that was just added, and highlights it. */
function highlightExtensionCard(name: string): void {
  const card = document.getElementById(extensionCardId(name))
  card?.scrollIntoView({ behavior: gentleScroll(), block: 'center' })
  card?.animate({ boxShadow: [ring, ring] }, ringMs)
}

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
