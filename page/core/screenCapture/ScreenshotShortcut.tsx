import { defaultKeyboardShortcuts } from '../../../bridge/settings'
import { controlKeyName } from '../../ui/controlKey'
import { useSetting } from '../settings/useSetting'

/** Shows the screenshot shortcut at the end of a menu item. */
export function ScreenshotShortcut() {
  const { screenshot } = { ...defaultKeyboardShortcuts, ...useSetting('keyboardShortcuts') }
  return (
    <kbd className="ml-auto pl-4 [font-family:inherit] text-text-quiet text-xs">
      {screenshot?.replace(/CommandOrControl|Control/, controlKeyName())}
    </kbd>
  )
}
