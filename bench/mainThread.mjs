/** Returns a function that reads how many seconds the page's main thread has worked so far. */
export const watchMainThread = async (page) =>
  readWorkedTime(await page.context().newCDPSession(page))

/**
 * Returns a function that waits for the page's next `debugger` statement and reads the main
 * thread's work time there. The page is halted meanwhile, so later work doesn't count.
 */
export async function watchStops(page) {
  const session = await page.context().newCDPSession(page)
  const worked = await readWorkedTime(session)
  await session.send('Debugger.enable')
  return async () => {
    await new Promise((resolve) => session.once('Debugger.paused', resolve))
    const time = await worked()
    await session.send('Debugger.resume')
    return time
  }
}

async function readWorkedTime(session) {
  // Processor time instead of wall time, so that other programs on the machine don't count.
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
