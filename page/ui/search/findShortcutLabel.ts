import { controlKeyName } from '../controlKey'

/** Label of the keyboard shortcut that opens the search. */
export const findShortcutLabel = (): string =>
  hostBridge.platform === 'darwin' ? '⌘F' : `${controlKeyName()}+F`
