import { useEffect } from 'react'
import { defaultKeyboardShortcuts } from '../../../bridge/settings'
import { useSetting } from '../../core/useSetting'
import { getDefaultWorkingDir } from '../../shell/navigation/newChatWorkingDir'

/**
 * By its default shortcut a new window opens on the folder of this one. Another shortcut belongs
 * to the application menu alone.
 */
export function useNewWindowShortcut() {
  const shortcut = useSetting('keyboardShortcuts')?.newChatWindow
  const listens = shortcut === defaultKeyboardShortcuts.newChatWindow
  useEffect(() => {
    if (!listens) return
    function onKeyDown(event: KeyboardEvent) {
      const { metaKey, ctrlKey, altKey, shiftKey, key } = event
      const command = hostBridge.platform === 'darwin' ? metaKey && !ctrlKey : ctrlKey && !metaKey
      if (!command || altKey || shiftKey || key.toLowerCase() !== 'n') return
      event.preventDefault()
      hostBridge.createChatWindow({ dir: getDefaultWorkingDir() })
    }
    document.addEventListener('keydown', onKeyDown)
    return () => document.removeEventListener('keydown', onKeyDown)
  }, [listens])
}
