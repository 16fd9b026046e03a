import { useEffect } from 'react'
import { defaultKeyboardShortcuts, type KeyboardShortcuts } from '../../../bridge/settings'
import { getDefaultWorkingDir } from '../../shell/navigation/newChatWorkingDir'

const isDefault = ({ newChatWindow }: KeyboardShortcuts) =>
  newChatWindow === defaultKeyboardShortcuts.newChatWindow

/**
 * By its default shortcut a new window opens on the folder of this one. Another shortcut belongs
 * to the application menu alone.
 */
export function useNewWindowShortcut() {
  useEffect(() => {
    let listens = false
    async function readShortcuts() {
      listens = isDefault(await hostBridge.getSetting('keyboardShortcuts'))
    }
    function onKeyDown(event: KeyboardEvent) {
      const { metaKey, ctrlKey, altKey, shiftKey, key } = event
      const command = hostBridge.platform === 'darwin' ? metaKey && !ctrlKey : ctrlKey && !metaKey
      if (!listens || !command || altKey || shiftKey || key.toLowerCase() !== 'n') return
      event.preventDefault()
      hostBridge.createChatWindow({ dir: getDefaultWorkingDir() })
    }

    void readShortcuts()
    const unsubscribe = hostBridge.onSettingsChanged(({ key }) => {
      if (key === 'keyboardShortcuts') void readShortcuts()
    })
    document.addEventListener('keydown', onKeyDown)
    return () => {
      unsubscribe()
      document.removeEventListener('keydown', onKeyDown)
    }
  }, [])
}
