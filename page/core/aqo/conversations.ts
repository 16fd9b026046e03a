import { z } from 'zod'
import { createListeners } from '../listeners'
import { callAqoTool } from './callAqoTool'
import { flag, listOf, number, text } from './fields'

export const colabMessage = z.object({
  /** Sequence number in the conversation, ascending. */
  seq: number,
  conversation_id: text,
  sender_uid: text,
  /** `system` for the platform's own notices, `bot` for agents, anything else for people. */
  sender_kind: text,
  /** `text`, `file` or `revoked`. */
  kind: text,
  body: text,
  /** The platform's local time, such as `2025-03-20 09:10:00`. */
  created_at: text,
  revoked_at: text,
  /** User ids, separated by commas. */
  mentions: text,
  /** `qem` for messages sent from this application. */
  via: text,
  ref_type: text,
  ref_id: text,
  ref_who: text,
  ref_body: text,
})

/** A message of the team chat. Its fields are primitive values, which `===` can compare. */
export type ColabMessage = z.output<typeof colabMessage>

export const isRecalled = ({ kind, revoked_at }: ColabMessage) =>
  kind === 'revoked' || revoked_at !== ''

const colabConversation = z.object({
  id: text,
  name: text,
  /** Id of the deal that the group works on. */
  lead_id: text,
  lead_customer: text,
  last_seq: number,
  last_msg: colabMessage.nullable().catch(null),
  unread: number,
  pinned: flag,
  system_pinned: flag,
  stage_label: text,
  task_tag: text,
})

/** A project group of the team chat. */
export type ColabConversation = z.output<typeof colabConversation>

const colabSync = z.object({ me: text, conversations: listOf(colabConversation) })

export type ColabSync = z.output<typeof colabSync>

const syncs = createListeners<[ColabSync]>()

/** Calls the listener with each newly loaded list. Returns the function that removes it. */
export const onConversationsSynced = syncs.add

let askedAt = Number.NEGATIVE_INFINITY

/** Milliseconds since this window last asked for the project groups. */
export const getAgeOfSync = () => performance.now() - askedAt

/** The user's project groups in the platform's order. */
export async function syncConversations(): Promise<ColabSync> {
  askedAt = performance.now()
  const { me, conversations } = colabSync.parse((await callAqoTool('im_sync')) ?? {})
  const sync = { me, conversations: conversations.filter(({ id }) => id) }
  syncs.tell(sync)
  return sync
}
