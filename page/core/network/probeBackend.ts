const timeLimit = 5000

/** Any answer of this window's backend will do, whatever it says. */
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
