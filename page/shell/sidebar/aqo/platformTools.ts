import { isRecord } from '../../../core/isRecord'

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

export interface LeadMatch {
  id: string
  title: string
  customer: string
  customer_id: string
  stage: string
  contact: string
  phone: string
  need: string
}

export interface MessageHit {
  conv_id: string
  seq: number
  at: string
  sender_uid: string
  sender_name: string
  preview: string
}

type Row = Record<string, unknown>

const text = (value: unknown) => (value === undefined || value === null ? '' : String(value))
const number = (value: unknown) => Number(value) || 0
const rows = (data: unknown, name: string): Row[] => {
  const list = isRecord(data) ? data[name] : undefined
  return Array.isArray(list) ? list.filter(isRecord) : []
}

/** The body is undefined when it is no JSON object. */
async function call(tool: string, args?: Row) {
  const { status, body } = await hostBridge.aqoSessionApiCall(tool, args)
  try {
    const parsed: unknown = JSON.parse(body || '{}')
    return { status, raw: body, body: isRecord(parsed) ? parsed : undefined }
  } catch {
    return { status, raw: body, body: undefined }
  }
}

/** Undefined when the platform knows no user. */
export async function fetchProjectGroups(): Promise<NavProjectGroup[] | undefined> {
  const { status, body } = await call('im_sync')
  if (body?.code === 'not_logged_in') return undefined
  if (body?.ok !== true) throw new Error(`im_sync did not return ok (HTTP ${status})`)
  return rows(body.data, 'conversations')
    .map((row) => ({
      id: text(row.id),
      name: text(row.name),
      lead_id: text(row.lead_id),
      unread: number(row.unread),
      customer:
        text(row.lead_customer) ||
        (isRecord(row.last_msg) ? text(row.last_msg.body) : '') ||
        text(row.lead_id),
      pinned: row.pinned === true,
      systemPinned: row.system_pinned === true,
      stageLabel: text(row.stage_label),
    }))
    .filter(({ id }) => id)
}

export async function pinProjectGroup(id: string, pinned: boolean): Promise<void> {
  const { status, raw, body } = await call('im_pin', { conv_id: id, pinned: pinned ? '1' : '0' })
  if (status === 200) return
  const reason = body ? text(body.msg || body.error || body.code) : raw.slice(0, 80)
  throw new Error([`HTTP ${status}`, reason].filter(Boolean).join(' · '))
}

export async function findLeads(q: string): Promise<LeadMatch[]> {
  const { body } = await call('list_my_leads', { q })
  if (body?.ok !== true) return []
  return rows(body.data, 'leads').map((row) => ({
    id: text(row.id),
    title: text(row.title),
    customer: text(row.customer),
    customer_id: text(row.customer_id),
    stage: text(row.stage),
    contact: text(row.contact),
    phone: text(row.phone),
    need: text(row.need),
  }))
}

/** The latest first. */
export async function findMessages(q: string): Promise<MessageHit[]> {
  const { body } = await call('im_search', { q, limit: 12 })
  if (body?.ok !== true) return []
  return rows(body.data, 'hits')
    .map((row) => ({
      conv_id: text(row.conv_id),
      seq: number(row.seq),
      at: text(row.at),
      sender_uid: text(row.sender_uid),
      sender_name: text(row.sender_name),
      preview: text(row.preview) || text(row.body),
    }))
    .filter(({ conv_id, seq }) => conv_id && seq > 0)
    .sort((a, b) => (a.at < b.at ? 1 : a.at > b.at ? -1 : 0))
    .slice(0, 30)
}
