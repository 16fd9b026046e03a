import { agentModes, useAgentMode } from './agentModes'
import { ModeSelectionItem } from './ModeSelectionItem'

/** Chooses how freely the agent may act in new chats. */
export function ModeSelection() {
  const { currentMode, changeMode } = useAgentMode()
  return (
    <div className="flex flex-col gap-1">
      {agentModes.map((mode) => (
        <ModeSelectionItem
          key={mode.key}
          mode={mode}
          isCurrent={mode.key === currentMode}
          onChoose={() => changeMode(mode.key)}
        />
      ))}
    </div>
  )
}
