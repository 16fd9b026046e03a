import { z } from 'zod'
import { AqoToolError, askAqoTool, callAqoTool } from '../../../core/aqo/callAqoTool'
import { syncConversations } from '../../../core/aqo/conversations'
import { listOf, number, text } from '../../../core/aqo/fields'

export interface NavProjectGroup {
  id: string
  name: string
  lead_id: string
  unread: number
  customer: string
  pinned: boolean
  systemPinned: boolean
  stageLabel: string
}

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

/** Undefined when the user is signed out. */
export async function fetchProjectGroups(): Promise<NavProjectGroup[] | undefined> {
  try {
    const { conversations } = await syncConversations()
    return conversations.map(
      ({ lead_customer, last_msg, system_pinned, stage_label, ...group }) => ({
        id: group.id,
        name: group.name,
        lead_id: group.lead_id,
        unread: group.unread,
        customer: lead_customer || last_msg?.body || group.lead_id,
        pinned: group.pinned,
        systemPinned: system_pinned,
        stageLabel: stage_label,
      }),
    )
  } catch (error) {
    if (!(error instanceof AqoToolError)) throw error
    if (error.code === 'not_logged_in') return undefined
    throw new Error(`im_sync did not return ok (HTTP ${error.status})`)
  }
}

export async function pinProjectGroup(id: string, pinned: boolean): Promise<void> {
  const args = { conv_id: id, pinned: pinned ? '1' : '0' }
  const { status, raw, body } = await askAqoTool('im_pin', args)
  if (status === 200) return
  const reason = body ? String(body.msg || body.error || body.code || '') : raw.slice(0, 80)
  throw new Error([`HTTP ${status}`, reason].filter(Boolean).join(' · '))
}

const messageHits = z.object({ hits: listOf(messageHit) })

/** Newest first. */
export async function findMessages(q: string): Promise<MessageHit[]> {
  const { hits } = messageHits.parse(await callAqoTool('im_search', { q, limit: 12 }))
  return hits
    .filter(({ conv_id, seq }) => conv_id && seq > 0)
    .sort((a, b) => (a.at < b.at ? 1 : a.at > b.at ? -1 : 0))
    .slice(0, 30)
}
