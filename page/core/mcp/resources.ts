import { getAcpClient } from '../acp/connection'
import { isRecord } from '../isRecord'

export interface ReadResource {
  uri: string
  mimeType: string | null
  text: string
  /** Original Base64 content of a binary resource. */
  blob?: string
  _meta?: Record<string, unknown>
}

const firstText = (...values: unknown[]) => values.find((value) => typeof value === 'string')

const decodeBlob = (blob: string) =>
  new TextDecoder().decode(Uint8Array.from(atob(blob), (letter) => letter.charCodeAt(0)))

/** Reads a resource. If the extension returns several contents, only the first counts. */
export async function readMcpResource(
  sessionId: string,
  extensionName: string,
  uri: string,
): Promise<ReadResource> {
  const { qem } = await getAcpClient()
  const { result } = await qem.resourcesRead_unstable({ sessionId, uri, extensionName })
  const content = result.contents.find(isRecord)
  if (!content) throw new Error(`Resource '${uri}' returned no contents`)
  const text = firstText(content.text)
  const blob = text === undefined ? firstText(content.blob) : undefined
  return {
    uri: firstText(content.uri) ?? uri,
    mimeType: firstText(content.mimeType, content.mime_type) ?? null,
    text: text ?? decodeBlob(blob ?? ''),
    blob,
    _meta: [content._meta, content.meta].find(isRecord),
  }
}
