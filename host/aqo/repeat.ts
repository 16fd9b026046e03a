/**
 * Runs a job regularly, with a pause after each run. The job must never reject. The timers don't
 * keep the application alive.
 */
export function repeat(
  work: () => Promise<void>,
  { firstMs, everyMs }: { firstMs: number; everyMs: number },
): void {
  const run = async () => {
    await work()
    setTimeout(run, everyMs).unref()
  }
  setTimeout(run, firstMs).unref()
}
