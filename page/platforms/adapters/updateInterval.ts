const firstRunMs = 25_000
const everyMs = 60 * 60_000
/** Shortest time between two updates, for users who often return to the window. */
const pauseMs = 5 * 60_000

/**
 * Repeats the update every hour and whenever the user returns to the window, until the returned
 * function is called.
 */
export function repeatUpdates(update: () => Promise<void>): () => void {
  let isRunning = false
  let lastRun = Number.NEGATIVE_INFINITY
  async function run() {
    if (isRunning) return
    isRunning = true
    lastRun = Date.now()
    await update().catch((error) => console.error('The AQO tools were not updated:', error))
    isRunning = false
  }
  const runIfDue = () => {
    if (Date.now() - lastRun >= pauseMs) void run()
  }

  const first = setTimeout(run, firstRunMs)
  const hourly = setInterval(runIfDue, everyMs)
  window.addEventListener('focus', runIfDue)
  document.addEventListener('visibilitychange', runIfDue)
  return () => {
    clearTimeout(first)
    clearInterval(hourly)
    window.removeEventListener('focus', runIfDue)
    document.removeEventListener('visibilitychange', runIfDue)
  }
}
