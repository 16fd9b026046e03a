import type { KeyboardShortcuts } from '../../bridge/settings'
import { log } from '../log'

const modifiers =
  'command|cmd|control|ctrl|commandorcontrol|cmdorctrl|alt|option|altgr|shift|super|meta'
const namedKeys = [
  'plus|space|tab|capslock|numlock|scrolllock|backspace|delete|insert|return|enter|escape|esc',
  'up|down|left|right|home|end|pageup|pagedown|printscreen|f[1-9]|f1[0-9]|f2[0-4]',
  'volumeup|volumedown|volumemute|medianexttrack|mediaprevioustrack|mediastop|mediaplaypause',
  'num[0-9]|numdec|numadd|numsub|nummult|numdiv',
].join('|')
/** Any printable character except the plus sign, which separates keys. */
const characters = '[!-*,-~]'

const accelerator = new RegExp(`^(?:(?:${modifiers})\\+)*(?:${characters}|${namedKeys})$`, 'i')

/** Removes shortcuts that the runtime can't parse, because building the menu would fail. */
export function withoutUnknownKeys(shortcuts: KeyboardShortcuts): KeyboardShortcuts {
  const understood = { ...shortcuts }
  for (const [action, keys] of Object.entries(shortcuts)) {
    if (!keys || accelerator.test(keys)) continue
    log.warn(`The shortcut of ${action} has unknown keys and is left out of the menu:`, keys)
    understood[action as keyof KeyboardShortcuts] = null
  }
  return understood
}
