import { useEffect, useEffectEvent } from 'react'

export const searchInputId = 'search-input'

interface FindCommands {
  handleFindCommand: () => void
  handleFindNext: () => void
  handleFindPrevious: () => void
  handleUseSelectionFind: () => void
}

const hostCommands = [
  ['find-command', 'handleFindCommand'],
  ['find-next', 'handleFindNext'],
  ['find-previous', 'handleFindPrevious'],
  ['use-selection-find', 'handleUseSelectionFind'],
] as const

const isInSearchField = ({ target }: KeyboardEvent) =>
  target instanceof Element && target.id === searchInputId

/** On macOS the page takes the keys itself, elsewhere all but the first come from the menu. */
function findCommandOfKey(event: KeyboardEvent, isOpen: boolean): keyof FindCommands | undefined {
  const isMac = hostBridge.platform === 'darwin'
  if (!(isMac ? event.metaKey : event.ctrlKey)) return undefined
  const key = event.key.toLowerCase()
  if (key === 'f' && !event.shiftKey) return 'handleFindCommand'
  if (!isMac) return undefined
  if (key === 'e' && !event.shiftKey && !isInSearchField(event)) return 'handleUseSelectionFind'
  if (key === 'g' && isOpen) return event.shiftKey ? 'handleFindPrevious' : 'handleFindNext'
  return undefined
}

/** Carries out what keys and the host's menu ask for. */
export function useFindCommands(commands: FindCommands, isOpen: boolean): void {
  const run = useEffectEvent((command: keyof FindCommands) => commands[command]())
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const command = findCommandOfKey(event, isOpen)
    if (!command) return
    event.preventDefault()
    run(command)
  })
  useEffect(() => {
    const onKey = (event: KeyboardEvent) => onKeyDown(event)
    const listeners = hostCommands.map(([event, command]) => [event, () => run(command)] as const)
    window.addEventListener('keydown', onKey)
    for (const [event, listener] of listeners) hostBridge.on(event, listener)
    return () => {
      window.removeEventListener('keydown', onKey)
      for (const [event, listener] of listeners) hostBridge.off(event, listener)
    }
  }, [])
}
