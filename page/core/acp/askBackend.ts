import { toAcpError } from '../errors'
import { getAcpClient } from './connection'
import type { QemExtensionClient } from './extensionClient'

/** A failure says what the backend said, or the fallback when it gave no text. */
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
