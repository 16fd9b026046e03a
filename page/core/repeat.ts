/**
 * Runs a task again and again, each time after as many milliseconds as it answers. Returns the
 * function that ends it, and with it the signal that the task is given.
 */
export function repeat(task: (signal: AbortSignal) => Promise<number>, firstPause = 0): () => void {
  const controller = new AbortController()
  const { signal } = controller
  let timer = setTimeout(run, firstPause)
  async function run() {
    const pause = await task(signal)
    if (!signal.aborted) timer = setTimeout(run, pause)
  }
  return () => {
    controller.abort()
    clearTimeout(timer)
  }
}
