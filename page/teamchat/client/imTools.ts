import type { z } from 'zod'
import { callAqoTool } from '../../core/aqo/callAqoTool'
import { trimMessage } from '../../core/trimMessage'
import { fileLimits } from './fileLimits'
import type { Outgoing } from './outbox'
import { replies } from './records'

/** Random digits and lower-case letters for ids. */
export const randomChars = (count: number) =>
  Array.from({ length: count }, () => Math.floor(Math.random() * 36).toString(36)).join('')

/** Idempotency key: the platform ignores a repeated message with the same id. */
export const newClientMsgId = () => `qem-${Date.now().toString(36)}-${randomChars(8)}`

async function ask<Schema extends z.ZodType>(
  schema: Schema,
  tool: string,
  args?: Record<string, unknown>,
): Promise<z.output<Schema>> {
  return schema.parse((await callAqoTool(tool, args)) ?? {})
}

/** A page of messages in ascending order: the newest, or those before `before_seq`. */
export const fetchMessages = async (conv_id: string, limit: number, before_seq?: number) =>
  (
    await ask(replies.messages, 'im_messages', {
      conv_id,
      limit,
      ...(before_seq && { before_seq }),
    })
  ).messages

export const fetchMembers = async (conv_id: string) =>
  (await ask(replies.members, 'im_members', { conv_id })).members

export const fetchFiles = async (conv_id: string) =>
  (await ask(replies.files, 'im_files', { conv_id })).files

export const fetchLimits = () => ask(fileLimits, 'im_limits')

/**
 * Follow-ups of a deal that somebody has to do, and the time of the newest of all, notes included.
 * `stageMeta` is missing when the platform replies with a bare list.
 */
export async function fetchFollowUps(lead_id: string) {
  const data = await callAqoTool('follow_list', { lead_id, per_page: 100 })
  const isBare = Array.isArray(data)
  const { follows, stage_meta } = replies.follows.parse(isBare ? { follows: data } : (data ?? {}))
  // The platform's times sort as text.
  const times = follows.map(({ created_at }) => created_at).sort()
  return {
    follows: follows.filter(({ assignee, assignee_id }) => assignee || assignee_id),
    lastFollowUp: times.at(-1) ?? '',
    ...(!isBare && { stageMeta: stage_meta }),
  }
}

export const markRead = (conv_id: string, seq: number) => callAqoTool('im_read', { conv_id, seq })

export const recallMessage = (conv_id: string, seq: number) =>
  callAqoTool('im_recall', { conv_id, seq })

export const sendText = (conv_id: string, { text, clientMsgId, quote }: Omit<Outgoing, 'files'>) =>
  callAqoTool('im_send', {
    conv_id,
    body: trimMessage(text),
    client_msg_id: clientMsgId,
    kind: 'text',
    ...(quote && { ref_type: 'message', ref_id: String(quote.seq) }),
  })

/** Downloads a whole file, or one piece of it. */
export const fetchFile = (
  conv_id: string,
  seq: number,
  piece?: { offset: number; length: number },
) => ask(replies.filePiece, 'im_file_get', { conv_id, seq, ...piece })

export const inviteSend = (conv_id: string, phone: string, captcha: string) =>
  ask(replies.inviteAnswer, 'im_invite', { conv_id, phone, captcha })

export const inviteConfirm = (conv_id: string, phone: string, code: string) =>
  ask(replies.inviteAnswer, 'im_invite_confirm', { conv_id, phone, code })

export const fetchCaptcha = async () => (await ask(replies.captcha, 'im_captcha', {})).svg
