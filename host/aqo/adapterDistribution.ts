import { net } from 'electron'
import { webAddress } from '../webAddress'

const longestManifest = 65_536
const adapterPackage = /\/mcp\/dist\/[a-z0-9-]+-\d+\.\d+\.\d+\.tgz$/

/** The list of MCP adapters that a server distributes; null when there is none to be had. */
export async function fetchAdapterManifest(serverUrl: string): Promise<object | null> {
  const server = webAddress(serverUrl)
  if (!server) throw new Error('aqo-mcp-dist-manifest: invalid server URL')
  try {
    const response = await net.fetch(`${server.origin}/mcp/dist/manifest.json`, {
      headers: { 'Cache-Control': 'no-cache' },
      signal: AbortSignal.timeout(5000),
    })
    const text = response.ok ? await response.text() : ''
    return text.length > longestManifest ? null : JSON.parse(text)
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
    const { status } = await net.fetch(address.href, { method: 'HEAD', signal })
    return status >= 200 && status < 400
  } catch {
    return false
  }
}
