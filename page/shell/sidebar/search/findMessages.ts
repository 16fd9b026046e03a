import { z } from 'zod'
import { callAqoTool } from '../../../core/aqo/callAqoTool'
import { listOf, number, text } from '../../../core/aqo/fields'

const messageHit = z
  .object({
    conv_id: text,
    seq: number,
    at: text,
    sender_uid: text,
    sender_name: text,
    preview: text,
    body: text,
  })
  .transform(({ body, preview, ...hit }) => ({ ...hit, preview: preview || body }))

type MessageHit = z.output<typeof messageHit>

const messageHits = z.object({ hits: listOf(messageHit) })

/** Newest first. */
export async function findMessages(q: string): Promise<MessageHit[]> {
  const { hits } = messageHits.parse(await callAqoTool('im_search', { q, limit: 12 }))
  return hits
    .filter(({ conv_id, seq }) => conv_id && seq > 0)
    .sort((a, b) => (a.at < b.at ? 1 : a.at > b.at ? -1 : 0))
    .slice(0, 30)
}
