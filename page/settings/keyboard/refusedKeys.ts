import type { MessageDescriptor } from 'react-intl'
import { keyboardShortcutsMessages as messages } from './messages'

/** Keys that the chat screen handles itself. They can't be assigned to an action. */
export const reservedKeys: readonly { accelerator: string; label: MessageDescriptor }[] = [
  { accelerator: 'CommandOrControl+Shift+P', label: messages.speakReply },
  { accelerator: 'CommandOrControl+Shift+R', label: messages.regenerateReply },
]

/** Whether users can still type normally when these keys are taken in all applications. */
export const isUsableGlobally = (accelerator: string): boolean =>
  /^(?:CommandOrControl|Alt)\+|^(?:Shift\+)?F\d+$/.test(accelerator)
