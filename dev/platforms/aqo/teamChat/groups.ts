/*
 * Defines project groups with their members and messages, and builds the sample groups. New
 * messages go through `say`, which numbers them, finds mentions and moves the sender's read mark;
 * `countUnread` compares that mark with the messages. `sampleGroups` fills its groups through
 * `say` too and then overwrites the read marks.
 */
import { sampleTalks } from '../samples'
import { type User, users } from '../users'

export interface Message {
  /**
   * Position in the group's `messages` plus one. Lookups use `seq` - 1 as the index, so messages
   * must not be removed or reordered.
   */
  seq: number
  conversation_id: string
  sender_uid: string
  sender_name: string
  sender_kind: 'user' | 'bot' | 'system'
  kind: 'text' | 'file' | 'revoked'
  body: string
  created_at: string
  revoked_at: string
  /** Ids of the mentioned users, separated by commas. */
  mentions: string
  via: string
  ref_type?: 'message'
  ref_id?: string
  ref_who?: string
  ref_body?: string
  client_msg_id?: string
}

interface Member {
  uid: string
  name: string
  role: string
  role_label: string
  region: string
  bot: boolean
  avatar: string
  avatar_url: string
  /** Sequence number of the newest message that the member has read. */
  last_read_seq: number
}

export interface Group {
  id: string
  name: string
  lead_id: string
  system_pinned: boolean
  /** Ids of the users who pinned the group. */
  pinnedBy: Set<string>
  members: Member[]
  messages: Message[]
}

export const agentId = 'QEM-VORRA'

const plainMember = { role: 'member', role_label: '', bot: false, avatar: '', avatar_url: '' }

export const toMember = (name: string, uid = toId(name)): Member => ({
  ...plainMember,
  uid,
  name,
  region: '',
  last_read_seq: 0,
})

const toId = (name: string) => name.toLowerCase().replaceAll(' ', '-')

export function toLocalTime(time: number): string {
  // `toISOString` prints UTC, so the time is shifted first. In UTC+8 the offset is -480 minutes,
  // and subtracting it adds 8 hours.
  const offset = new Date(time).getTimezoneOffset() * 60_000
  return new Date(time - offset).toISOString().slice(0, 19).replace('T', ' ')
}

type Said = Partial<Message> & Pick<Message, 'body'>

/** Appends a message to a group. Its sender counts as having read all earlier ones. */
export function say(group: Group, sender: Pick<Member, 'uid' | 'name'>, said: Said): Message {
  // `said` is spread last, so callers can replace defaults such as `kind` or `created_at`. Only
  // names of current members are recognised as mentions.
  const message: Message = {
    seq: group.messages.length + 1,
    conversation_id: group.id,
    sender_uid: sender.uid,
    sender_name: sender.name,
    sender_kind: 'user',
    kind: 'text',
    created_at: toLocalTime(Date.now()),
    revoked_at: '',
    mentions: group.members
      .filter(({ name }) => said.body.includes(`@${name}`))
      .map(({ uid }) => uid)
      .join(','),
    via: '',
    ...said,
  }
  group.messages.push(message)
  const member = group.members.find(({ uid }) => uid === sender.uid)
  if (member) member.last_read_seq = message.seq
  return message
}

export function countUnread({ messages, members }: Group, user: User): number {
  // The mark doubles as the index of the first unread message: with 3 read, `slice(3)` starts at
  // `seq` 4. For somebody who is not a member it is 0. The user's own messages do not count.
  const read = members.find(({ uid }) => uid === user.id)?.last_read_seq ?? 0
  return messages.slice(read).filter(({ sender_uid }) => sender_uid !== user.id).length
}

export const sampleGroups = (): Group[] =>
  sampleTalks().map(({ title, contact, messages }, index) => {
    // If two members share a uid, the filter keeps the later one, so a user who is also the
    // contact appears once, as the owner.
    const group: Group = {
      id: `group-${index + 1}`,
      name: title,
      lead_id: `lead-${index + 1}`,
      system_pinned: index === 0,
      pinnedBy: new Set(index === 1 ? users.map(({ id }) => id) : []),
      members: [
        ...users.map(({ id, name }) => toMember(name, id)),
        { ...toMember(contact), role: 'owner', region: '华东 · 上海 · 浦东' },
        { ...toMember('Lin Wei'), role_label: '平台运营', region: 'Singapore' },
        { ...toMember(agentId, agentId), bot: true },
      ].filter(({ uid }, place, all) => all.findLastIndex((other) => other.uid === uid) === place),
      messages: [],
    }
    messages.forEach((body, place) => {
      const day = String(20 - index).padStart(2, '0')
      say(group, toMember(contact), { body, created_at: `2025-03-${day} 09:${10 + place}:00` })
    })
    // Must follow the messages, since `say` moves the contact's mark. In groups 1, 4, 7 and 10 the
    // users have read at most the first message; elsewhere everything is read.
    for (const member of group.members) {
      const isNews = index % 3 === 0 && users.some(({ id }) => id === member.uid)
      member.last_read_seq = isNews ? Math.min(1, messages.length) : messages.length
    }
    return group
  })
