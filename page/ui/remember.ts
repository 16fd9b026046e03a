/**
 * Saves a small value in the local storage, or removes it without a `text`. Failures are only
 * logged, since unsent messages may have filled the storage.
 */
export function remember(name: string, text?: string): void {
  try {
    if (text === undefined) localStorage.removeItem(name)
    else localStorage.setItem(name, text)
  } catch (error) {
    console.warn(`The storage has no room for "${name}":`, error)
  }
}
