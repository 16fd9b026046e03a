import type { KeyboardShortcuts, ShortcutAction } from '../../../bridge/settings'

/** What a key is called in an accelerator, by the character that it gives or by its place. */
const keyNames: Record<string, string> = {
  ' ': 'Space',
  Space: 'Space',
  ArrowUp: 'Up',
  ArrowDown: 'Down',
  ArrowLeft: 'Left',
  ArrowRight: 'Right',
  Escape: 'Esc',
  Enter: 'Return',
  // Plus signs join the parts of an accelerator.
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
  // Layouts have their letters in different places: Z lies where others have Y.
  if (/^[a-z]$/i.test(key)) return key.toUpperCase()
  // With Shift or Alt the key may give another character; its place tells which one it is.
  const place = /^(?:Key|Digit)(.)$/.exec(code)?.[1]
  const name = place ?? keyNames[code] ?? keyNames[key]
  return name ?? (key.length === 1 ? key.toUpperCase() : key)
}

/** The accelerator that somebody presses; undefined while only modifiers are down. */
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

/** Whether people can still type everything when these keys work in all applications. */
export const leavesTyping = (accelerator: string): boolean =>
  /^(?:CommandOrControl|Alt)\+|^(?:Shift\+)?F\d+$/.test(accelerator)

export const formatShortcutForDisplay = (accelerator: string): string =>
  hostBridge.platform === 'darwin'
    ? accelerator
        .replace('CommandOrControl', '⌘')
        .replace('Command', '⌘')
        .replace('Control', 'Ctrl')
        .replace('Alt', '⌥')
        .replace('Shift', '⇧')
    : accelerator.replace('CommandOrControl', 'Ctrl').replace('Control', 'Ctrl')

/** One spelling for all accelerators that are the same keys on this platform. */
function toKeys(accelerator: string): string {
  const command = hostBridge.platform === 'darwin' ? 'command' : 'control'
  const parts = accelerator.toLowerCase().replace('commandorcontrol', command).split('+')
  const key = parts.pop()
  return [...parts.sort(), key].join('+')
}

/** The other action that these keys belong to. */
export function findHolder(
  shortcuts: KeyboardShortcuts,
  action: ShortcutAction,
  accelerator: string,
): ShortcutAction | undefined {
  const actions = Object.keys(shortcuts) as ShortcutAction[]
  return actions.find((other) => {
    const held = shortcuts[other]
    return other !== action && held && toKeys(held) === toKeys(accelerator)
  })
}

/** Gives the keys to an action, and takes them from the one that has them. */
export function assignShortcut(
  shortcuts: KeyboardShortcuts,
  action: ShortcutAction,
  accelerator: string,
): KeyboardShortcuts {
  const holder = findHolder(shortcuts, action, accelerator)
  return { ...shortcuts, ...(holder && { [holder]: null }), [action]: accelerator }
}
