import { AqoToolError, askAqoTool } from '../../../core/aqo/callAqoTool'
import { type ColabMessage, isRecalled, syncConversations } from '../../../core/aqo/conversations'

/** A project group as listed in the sidebar. */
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

/** Text of a message; empty for a recalled one, and for a file, whose body is technical data. */
const readableText = (message: ColabMessage) =>
  message.kind === 'file' || isRecalled(message) ? '' : message.body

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
        customer: lead_customer || (last_msg && readableText(last_msg)) || group.lead_id,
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
