/**
 * Runs a task repeatedly; each run returns the pause before the next one, in milliseconds. Returns
 * the function that stops it and aborts the signal given to the task.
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
