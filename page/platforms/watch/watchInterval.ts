const pauses = { visible: 8000, hidden: 30_000 }

/**
 * Repeats a task, less often while the page is hidden. `wake` runs it at once, or right after the
 * current run.
 */
export function startRounds(task: (signal: AbortSignal) => Promise<void>) {
  const controller = new AbortController()
  const { signal } = controller
  let timer: ReturnType<typeof setTimeout> | undefined
  let isRunning = false
  let isWanted = false

  async function run() {
    clearTimeout(timer)
    isWanted = true
    if (isRunning) return
    isRunning = true
    while (isWanted && !signal.aborted) {
      isWanted = false
      await task(signal)
    }
    isRunning = false
    if (!signal.aborted) timer = setTimeout(run, pauses[document.visibilityState])
  }
  const wakeIfSeen = () => {
    if (document.visibilityState === 'visible') void run()
  }

  document.addEventListener('visibilitychange', wakeIfSeen, { signal })
  void run()
  return {
    wake: () => void run(),
    stop() {
      controller.abort()
      clearTimeout(timer)
    },
  }
}
