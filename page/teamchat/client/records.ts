import { z } from 'zod'
import { colabMessage } from '../../core/aqo/conversations'
import { fileName, flag, listOf, number, text } from '../../core/aqo/fields'

const colabMember = z.object({
  uid: text,
  name: text,
  /** `owner` for the group's owner. */
  role: text,
  role_label: text,
  /** Several parts joined by "·". */
  region: text,
  bot: flag,
  /** Changes with the picture. */
  avatar: text,
  avatar_url: text,
  last_read_seq: number,
  /** Seconds since the member's application last reported itself; null when it never did. */
  qem_seen_ago: z.number().nullable().catch(null),
  online_window_sec: number,
  qem_online: flag,
})

export type ColabMember = z.output<typeof colabMember>

const colabFile = z.object({
  seq: number,
  name: fileName,
  size: number,
  mime: text,
  expired: flag,
  expire_at: text,
})

/** A file of the group. `seq` is that of the message it came with. */
export type ColabFile = z.output<typeof colabFile>

const colabAssignment = z.object({
  id: text,
  content: text,
  assignee: text,
  assignee_id: text,
  /** `todo`, `doing` or `done`. */
  task_status: text,
  due_at: text,
  next_at: text,
  created_at: text,
})

/** A follow-up task of the deal. */
export type ColabAssignment = z.output<typeof colabAssignment>

const colabStageMeta = z.object({ order: number, total: number, label: text, next_label: text })

/** Stage of the deal: number `order` of `total`. */
export type ColabStageMeta = z.output<typeof colabStageMeta>

const filePiece = z.object({
  content_b64: text,
  mime: text,
  name: text,
  /** Number of bytes in this piece. */
  size: number,
  has_more: flag,
  offset: z.number().optional().catch(undefined),
})

const inviteAnswer = z.object({
  ok: flag,
  /** Reason for a refusal: `need_captcha`, `captcha_wrong`, `not_registered` and others. */
  code: text,
  msg: text,
  name: text,
  phone: text,
  /** Sent by a development server of the platform. */
  dev: flag,
})

export type InviteAnswer = z.output<typeof inviteAnswer>

/** Schemas of the platform's replies. */
export const replies = {
  messages: z.object({ messages: listOf(colabMessage) }),
  members: z.object({ members: listOf(colabMember) }),
  files: z.object({ files: listOf(colabFile) }),
  follows: z.object({
    follows: listOf(colabAssignment),
    stage_meta: colabStageMeta.nullable().catch(null),
  }),
  filePiece,
  inviteAnswer,
  captcha: z.object({ svg: text }),
}
