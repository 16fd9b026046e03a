import { defaultKeyboardShortcuts } from '../../../bridge/settings'
import { useSetting } from '../useSetting'

/** The keys that take a screenshot from anywhere, at the end of a menu's entry. */
export function ScreenshotShortcut() {
  const { screenshot } = { ...defaultKeyboardShortcuts, ...useSetting('keyboardShortcuts') }
  return (
    <kbd className="ml-auto pl-4 [font-family:inherit] text-text-quiet text-xs">
      {screenshot?.replace('CommandOrControl', 'Ctrl').replace('Control', 'Ctrl')}
    </kbd>
  )
}
