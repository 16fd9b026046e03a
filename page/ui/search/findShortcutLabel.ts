/** How the user opens the search, for the texts that mention it. */
export const findShortcutLabel = (): string => (hostBridge.platform === 'darwin' ? '⌘F' : 'Ctrl+F')
