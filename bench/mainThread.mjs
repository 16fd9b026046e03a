/** Answers a function that tells the time the page's main thread has worked so far. */
export async function watchMainThread(page) {
  const session = await page.context().newCDPSession(page)
  // Time on the processor, so that other programs on the machine don't count.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  return async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration').value
  }
}

export function median(values) {
  const sorted = [...values].sort((a, b) => a - b)
  return sorted[Math.floor(sorted.length / 2)]
}
