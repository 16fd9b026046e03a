/**
 * Keeps a small choice in the browser's storage, for later visits; without a text none is kept.
 * Messages that wait to be sent may have filled the storage, and then the choice isn't kept.
 */
export function remember(name: string, text?: string): void {
  try {
    if (text === undefined) localStorage.removeItem(name)
    else localStorage.setItem(name, text)
  } catch (error) {
    console.warn(`The storage has no room for "${name}":`, error)
  }
}
