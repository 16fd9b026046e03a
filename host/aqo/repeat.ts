/** Runs a work again and again, without keeping the application alive for it. */
export function repeat(
  work: () => void,
  { firstMs, everyMs }: { firstMs: number; everyMs: number },
) {
  setTimeout(() => {
    work()
    setInterval(work, everyMs).unref()
  }, firstMs).unref()
}
