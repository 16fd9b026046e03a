import { useEffect } from 'react'
import { useConfig } from '../../core/config/ConfigProvider'
import { getUserFacingErrorText } from '../../core/errors'
import { showErrorToast } from '../../ui/toasts/showToast'
import { type AgentMode, agentModes } from './agentModes'
import { ModeSelectionItem } from './ModeSelectionItem'

const modeKey = 'QEM_MODE'

/** Chooses how freely the agent may act in new chats. */
export function ModeSelection() {
  const { config, refreshConfig, upsert } = useConfig()
  const currentMode = config[modeKey] || 'auto'

  useEffect(() => {
    refreshConfig().catch((error) => console.error('Failed to read the qem mode:', error))
  }, [refreshConfig])

  async function changeMode(key: AgentMode['key']) {
    try {
      await upsert(modeKey, key)
    } catch (error) {
      console.error('Error updating qem mode:', error)
      showErrorToast({
        title: `Failed to store new qem mode: ${key}`,
        msg: getUserFacingErrorText(error),
      })
    }
  }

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
