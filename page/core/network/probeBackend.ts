const timeLimit = 5000

/** Whether the window's backend responds at all. Error responses count too. */
export async function probeBackendReachable(): Promise<boolean> {
  try {
    const address = await hostBridge.getAcpUrl()
    if (!address) return false
    const url = address.replace(/^ws/, 'http').replace(/#.*/, '')
    const signal = AbortSignal.timeout(timeLimit)
    await fetch(url, { method: 'HEAD', mode: 'no-cors', cache: 'no-store', signal })
    return true
  } catch {
    return false
  }
}
