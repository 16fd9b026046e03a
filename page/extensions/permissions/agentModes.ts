import { useEffect } from 'react'
import type { MessageDescriptor } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { getUserFacingErrorText } from '../../core/errors'
import { showErrorToast } from '../../ui/toasts/showToast'
import { modeSelectionItemMessages as messages } from './messages'

/** How freely the agent may act. */
export interface AgentMode {
  key: 'auto' | 'approve' | 'smart_approve' | 'chat'
  label: MessageDescriptor
  description: MessageDescriptor
  /** Whether the user can set permissions for single tools in this mode. */
  hasRules: boolean
}

export const agentModes: readonly AgentMode[] = [
  {
    key: 'auto',
    label: messages.autonomousLabel,
    description: messages.autonomousDescription,
    hasRules: false,
  },
  {
    key: 'approve',
    label: messages.manualLabel,
    description: messages.manualDescription,
    hasRules: true,
  },
  {
    key: 'smart_approve',
    label: messages.smartLabel,
    description: messages.smartDescription,
    hasRules: true,
  },
  {
    key: 'chat',
    label: messages.chatOnlyLabel,
    description: messages.chatOnlyDescription,
    hasRules: false,
  },
]

const modeKey = 'QEM_MODE'

/** The mode of new chats, and a function that changes it. */
export function useAgentMode() {
  const { config, refreshConfig, upsert } = useConfig()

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

  return { currentMode: config[modeKey] || 'auto', changeMode }
}
