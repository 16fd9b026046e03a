import { controlKeyName } from '../../ui/controlKey'

/** Accelerator names of keys, by `KeyboardEvent.key` or `KeyboardEvent.code`. */
const keyNames: Record<string, string> = {
  ' ': 'Space',
  Space: 'Space',
  ArrowUp: 'Up',
  ArrowDown: 'Down',
  ArrowLeft: 'Left',
  ArrowRight: 'Right',
  Escape: 'Esc',
  Enter: 'Return',
  // A plus sign separates the parts of an accelerator, so the key has a name.
  '+': 'Plus',
  Minus: '-',
  Equal: '=',
  BracketLeft: '[',
  BracketRight: ']',
  Backslash: '\\',
  Semicolon: ';',
  Quote: "'",
  Comma: ',',
  Period: '.',
  Slash: '/',
  Backquote: '`',
}

const modifierKeys = ['Control', 'Meta', 'Alt', 'AltGraph', 'Shift']

type Press = Pick<KeyboardEvent, 'key' | 'code' | 'ctrlKey' | 'metaKey' | 'altKey' | 'shiftKey'>

function findKeyName({ key, code }: Press): string {
  // Use the letter, not the key's position, which depends on the keyboard layout.
  if (/^[a-z]$/i.test(key)) return key.toUpperCase()
  // Shift or Alt can change the character, so use the key's position for the rest.
  const place = /^(?:Key|Digit)(.)$/.exec(code)?.[1]
  const name = place ?? keyNames[code] ?? keyNames[key]
  return name ?? (key.length === 1 ? key.toUpperCase() : key)
}

/** The accelerator for a key press; undefined while only modifiers are down. */
export function toAccelerator(press: Press): string | undefined {
  if (modifierKeys.includes(press.key)) return undefined
  const { ctrlKey, metaKey, altKey, shiftKey } = press
  return [
    (ctrlKey || metaKey) && 'CommandOrControl',
    altKey && 'Alt',
    shiftKey && 'Shift',
    findKeyName(press),
  ]
    .filter(Boolean)
    .join('+')
}

export const formatShortcutForDisplay = (accelerator: string): string =>
  hostBridge.platform === 'darwin'
    ? accelerator
        .replace('CommandOrControl', '⌘')
        .replace('Command', '⌘')
        .replace('Control', 'Ctrl')
        .replace('Alt', '⌥')
        .replace('Shift', '⇧')
    : accelerator.replace(/CommandOrControl|Control/, controlKeyName())
