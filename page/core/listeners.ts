/** Those who want to hear of something that happens. What lasts is better kept in a store. */
export function createListeners<News extends unknown[] = []>() {
  const listeners = new Set<(...news: News) => void>()
  return {
    tell(...news: News) {
      for (const listener of listeners) listener(...news)
    },
    /** Returns the function that ends the listening. */
    add(listener: (...news: News) => void): () => void {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
    isEmpty: () => listeners.size === 0,
  }
}
