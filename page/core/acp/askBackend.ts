import { toAcpError } from '../errors'
import { getAcpClient } from './connection'
import type { QemExtensionClient } from './extensionClient'

/**
 * Sends a request to the backend. Throws the backend's error message, or `fallback` if it has none.
 */
export async function askBackend<Answer>(
  fallback: string,
  ask: (qem: QemExtensionClient) => Promise<Answer>,
): Promise<Answer> {
  try {
    return await ask((await getAcpClient()).qem)
  } catch (error) {
    console.error(`${fallback}:`, error)
    throw toAcpError(error, fallback)
  }
}
