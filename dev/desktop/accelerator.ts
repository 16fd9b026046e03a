import type { Input } from 'electron'

const keyNames: Record<string, string> = {
  plus: '=',
  space: ' ',
  esc: 'escape',
  return: 'enter',
  up: 'arrowup',
  down: 'arrowdown',
  left: 'arrowleft',
  right: 'arrowright',
}

const modifierNames: Record<string, string> = {
  control: 'control',
  ctrl: 'control',
  commandorcontrol: process.platform === 'darwin' ? 'meta' : 'control',
  cmdorctrl: process.platform === 'darwin' ? 'meta' : 'control',
  command: 'meta',
  cmd: 'meta',
  super: 'meta',
  meta: 'meta',
  alt: 'alt',
  option: 'alt',
  altgr: 'alt',
  shift: 'shift',
}

const chord = (modifiers: string[], key: string) => [...modifiers.sort(), key].join(' ')

/** Normalises an accelerator, so that different spellings of the same keys compare equal. */
export function acceleratorChord(accelerator: string): string {
  const parts = accelerator.toLowerCase().split('+')
  const key = parts.pop() ?? ''
  // "Plus" means the character above "=", which needs Shift.
  const modifiers = [...parts, ...(key === 'plus' ? ['shift'] : [])].map(
    (part) => modifierNames[part],
  )
  if (!key || modifiers.includes(undefined)) {
    throw new TypeError(
      `Error processing argument at index 0, conversion failure from ${accelerator}`,
    )
  }
  return chord(
    modifiers.filter((modifier) => modifier !== undefined),
    keyNames[key] ?? key,
  )
}

const codeNames: Record<string, string> = { Equal: '=', Minus: '-', NumpadAdd: 'numadd' }

/** Describes pressed keys in the form of `acceleratorChord`, to compare them. */
export function inputChord({ key, code, control, alt, shift, meta }: Input): string {
  const modifiers = Object.entries({ control, alt, shift, meta }).flatMap(([name, down]) =>
    down ? [name] : [],
  )
  // With Shift or Alt a key may produce another character, so its physical position decides.
  const place = codeNames[code] ?? code.match(/^(?:Key|Digit)(.)$/)?.[1]
  return chord(modifiers, (/^[a-z\d]$/i.test(key) ? key : (place ?? key)).toLowerCase())
}
