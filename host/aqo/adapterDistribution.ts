import { callServer } from '../web/callServer'
import { requireSecure } from '../web/requireSecure'
import { sendRequest } from '../web/sendRequest'
import { webAddress } from '../webAddress'

const maxManifestLength = 65_536
const adapterPackage = /\/mcp\/dist\/[a-z0-9-]+-\d+\.\d+\.\d+\.tgz$/

/** The list of MCP adapters that a server distributes; null when it can't be loaded. */
export async function fetchAdapterManifest(serverUrl: string): Promise<object | null> {
  const server = webAddress(serverUrl)
  if (!server) throw new Error('aqo-mcp-dist-manifest: invalid server URL')
  try {
    const { ok, text } = await callServer(`${server.origin}/mcp/dist/manifest.json`, {
      headers: { 'Cache-Control': 'no-cache' },
      signal: AbortSignal.timeout(5000),
      checkAddress: requireSecure(server.origin),
    })
    return ok && text.length <= maxManifestLength ? JSON.parse(text) : null
  } catch {
    return null
  }
}

/** Whether a server has this version of an adapter. */
export async function isAdapterAvailable(packageUrl: string): Promise<boolean> {
  const address = webAddress(packageUrl)
  if (!address || !adapterPackage.test(address.pathname)) return false
  try {
    const signal = AbortSignal.timeout(5000)
    const { status, body } = await sendRequest(address.href, { method: 'HEAD', signal })
    body.destroy()
    // A redirect counts: packages may lie on another server.
    return status >= 200 && status < 400
  } catch {
    return false
  }
}
