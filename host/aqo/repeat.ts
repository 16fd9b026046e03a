/**
 * Runs a work that never fails again and again, one run after the other, without keeping the
 * application alive for it.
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
