declare const process: { cpuUsage(): { user: number; system: number } }

/** Milliseconds for which this process has computed. On a busy machine more time passes meanwhile. */
export function cpuTime(): number {
  const { user, system } = process.cpuUsage()
  return (user + system) / 1000
}
