/** A list of listeners for one kind of event. For a value that lasts, use a store. */
export function createListeners<News extends unknown[] = []>() {
  const listeners = new Set<(...news: News) => void>()
  return {
    tell(...news: News) {
      for (const listener of listeners) listener(...news)
    },
    /** Returns the function that removes the listener. */
    add(listener: (...news: News) => void): () => void {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
    isEmpty: () => listeners.size === 0,
  }
}
