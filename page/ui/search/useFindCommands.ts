import { useEffect, useEffectEvent } from 'react'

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

/** Runs the find commands of the host's menu. */
export function useFindCommands(commands: FindCommands): void {
  const run = useEffectEvent((command: keyof FindCommands) => commands[command]())
  useEffect(() => {
    const listeners = hostCommands.map(([event, command]) => [event, () => run(command)] as const)
    for (const [event, listener] of listeners) hostBridge.on(event, listener)
    return () => {
      for (const [event, listener] of listeners) hostBridge.off(event, listener)
    }
  }, [])
}
