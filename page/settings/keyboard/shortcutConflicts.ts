import type { KeyboardShortcuts, ShortcutAction } from '../../../bridge/settings'

/** Normalizes an accelerator, as different ones can mean the same keys on this platform. */
function normalizeKeys(accelerator: string): string {
  const command = hostBridge.platform === 'darwin' ? 'command' : 'control'
  const parts = accelerator.toLowerCase().replace('commandorcontrol', command).split('+')
  const key = parts.pop()
  return [...parts.sort(), key].join('+')
}

/** The other action that uses these keys, if any. */
export function findConflict(
  shortcuts: KeyboardShortcuts,
  action: ShortcutAction,
  accelerator: string,
): ShortcutAction | undefined {
  const actions = Object.keys(shortcuts) as ShortcutAction[]
  return actions.find((other) => {
    const held = shortcuts[other]
    return other !== action && held && normalizeKeys(held) === normalizeKeys(accelerator)
  })
}

/** Assigns the keys to an action, and removes them from the one that had them. */
export function assignShortcut(
  shortcuts: KeyboardShortcuts,
  action: ShortcutAction,
  accelerator: string,
): KeyboardShortcuts {
  const conflict = findConflict(shortcuts, action, accelerator)
  return { ...shortcuts, ...(conflict && { [conflict]: null }), [action]: accelerator }
}
