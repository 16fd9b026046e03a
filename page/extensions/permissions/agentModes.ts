import type { MessageDescriptor } from 'react-intl'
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
