/*
 * Runs the team chat: it holds the groups in memory and assembles the tools that clients call and
 * the pages that simulate events. Tools find groups and messages through `findGroup` and
 * `findMessage`, which throw a `Refusal` when nothing matches. What users send goes through
 * `sendOnce`, while simulated members write directly through `say`. Tools and pages share the same
 * groups and questions, so a change made by a page shows in the next `im_sync`.
 */
import { Refusal } from '../refusal'
import type { Lead } from '../samples'
import type { User } from '../users'
import { createCalendar } from './calendar'
import { createFiles } from './files'
import { listFollowUps } from './followUps'
import {
  agentId,
  countUnread,
  type Group,
  type Message,
  sampleGroups,
  say,
  toMember,
} from './groups'
import { createInvitations } from './invitations'
import { createQuestions } from './questions'

export type Arguments = Record<string, unknown>
export type Tool = (args: Arguments, user: User) => unknown

const onlineWindowSeconds = 900

/** The project groups, in which people and their agents exchange messages. */
export function createTeamChat(leads: readonly Lead[]) {
  const groups = sampleGroups()
  /** Time of the last sign of life from each user's application. */
  const reports = new Map<string, number>()
  const questions = createQuestions()

  function findGroup(id: unknown): Group {
    const group = groups.find((group) => group.id === id)
    if (!group) throw new Refusal(404, 'not_found', 'There is no such project group')
    return group
  }

  // `seq` counts from 1. A 0 or a value that is not a number finds nothing and is refused like one
  // past the end.
  function findMessage({ messages }: Group, seq: unknown): Message {
    const message = messages[Number(seq) - 1]
    if (!message) throw new Refusal(404, 'notfound', 'There is no such message')
    return message
  }

  const tools: Record<string, Tool> = {
    qem_ping: (_args, user) => {
      reports.set(user.id, Date.now())
    },

    // `toSorted` leaves `groups` itself in order, whose first entry is the calendar's default. The
    // sort is stable, so groups of equal rank keep their order.
    im_sync: (_args, user) => ({
      me: user.id,
      conversations: groups
        .toSorted((a, b) => rank(b, user) - rank(a, user))
        .map((group) => toConversation(group, user)),
    }),
    im_messages: ({ conv_id, limit, before_seq }) => {
      const { messages } = findGroup(conv_id)
      // `before_seq` is exclusive. With 51 and a limit of 20, `end` is 50 and the slice holds
      // `seq` 31 to 50. `Math.max` prevents a negative start in a short history, which `slice`
      // would count from the end.
      const end = before_seq ? Number(before_seq) - 1 : messages.length
      return { messages: messages.slice(Math.max(0, end - Number(limit)), end) }
    },
    im_read: ({ conv_id, seq }, user) => {
      for (const member of findGroup(conv_id).members) {
        if (member.uid === user.id) {
          // The mark only moves forward, so a late report about an older message does not make
          // newer ones unread.
          member.last_read_seq = Math.max(member.last_read_seq, Number(seq))
        }
      }
    },
    im_members: ({ conv_id }) => ({
      members: findGroup(conv_id).members.map((member) => {
        const reported = reports.get(member.uid)
        // null stands for a member without any ping, as opposed to 0 for one seen just now.
        const seen = reported ? Math.round((Date.now() - reported) / 1000) : null
        return {
          ...member,
          qem_seen_ago: seen,
          online_window_sec: onlineWindowSeconds,
          qem_online: seen !== null && seen <= onlineWindowSeconds,
        }
      }),
    }),
    im_send: ({ conv_id, body, client_msg_id, ref_type, ref_id }, user) => {
      const group = findGroup(conv_id)
      // Looked up before sending, so a quote of an unknown message is refused and nothing is
      // posted. The quoted text is copied into the reply and stays there if the original is
      // recalled.
      const quoted = ref_type === 'message' ? findMessage(group, ref_id) : undefined
      const message = sendOnce(group, user, {
        body: String(body),
        client_msg_id: String(client_msg_id),
        ...(quoted && {
          ref_type: 'message',
          ref_id: String(ref_id),
          ref_who: quoted.sender_kind === 'system' ? '系统' : quoted.sender_uid,
          ref_body: quoted.body,
        }),
      })
      // With a user given, only that user can claim the question; '/ask' gives none and leaves it
      // open to any.
      questions.addIfMentioned(group, message, user)
    },
    im_recall: ({ conv_id, seq }, user) => {
      const message = findMessage(findGroup(conv_id), seq)
      if (message.sender_uid !== user.id) throw new Refusal(403, 'not_yours', 'Not your message')
      if (Date.now() - Date.parse(message.created_at.replace(' ', 'T')) > 60_000) {
        throw new Refusal(409, 'too_late', 'It is too late to recall this message')
      }
      // The entry stays in the list, because the `seq` of later messages depends on their
      // position.
      Object.assign(message, { kind: 'revoked', body: '', revoked_at: message.created_at })
    },
    im_pin: ({ conv_id, pinned }, user) => {
      const group = findGroup(conv_id)
      if (group.system_pinned) throw new Refusal(409, 'system_pinned', 'The platform pinned it')
      if (pinned === '1') group.pinnedBy.add(user.id)
      else group.pinnedBy.delete(user.id)
    },
    // Only text messages are searched, so the JSON of files and recalled messages do not match.
    // Hits come group by group, oldest first, and `limit` cuts off the rest.
    im_search: ({ q, limit }) => ({
      hits: groups
        .flatMap(({ messages }) => messages)
        .filter(({ kind, body }) => kind === 'text' && includes(body, q))
        .slice(0, Number(limit))
        .map(({ conversation_id, seq, created_at, sender_uid, sender_name, body }) => ({
          conv_id: conversation_id,
          seq,
          at: created_at,
          sender_uid,
          sender_name,
          preview: body,
        })),
    }),

    ...questions.tools,
    // An unknown lead gives an empty list.
    follow_list: ({ lead_id }) => {
      const lead = leads.find(({ id }) => id === lead_id)
      const group = groups.find((group) => group.lead_id === lead_id)
      return listFollowUps(lead, group?.members ?? [])
    },
    // Matches any field of a lead, its id and phone included; an empty `q` returns all leads.
    list_my_leads: ({ q }) => ({
      leads: leads.filter((lead) => !q || Object.values(lead).some((text) => includes(text, q))),
    }),
    ...createFiles(findGroup, sendOnce),
    ...createInvitations(findGroup),
    ...createCalendar(groups),
  }

  /** Uses `client_msg_id` as the idempotency key, since clients resend unconfirmed messages. */
  function sendOnce(group: Group, user: User, said: Partial<Message> & { body: string }): Message {
    // Messages without a `client_msg_id`, such as the sample ones, must not match, hence the first
    // check. The search covers this group only.
    const sent = group.messages.find(
      ({ client_msg_id }) => client_msg_id && client_msg_id === said.client_msg_id,
    )
    return sent ?? say(group, toMember(user.name, user.id), { via: 'qem', ...said })
  }

  function toConversation(group: Group, user: User) {
    const { id, name, lead_id, system_pinned, messages } = group
    const lead = leads.find((lead) => lead.id === lead_id)
    return {
      id,
      name,
      lead_id,
      system_pinned,
      pinned: group.pinnedBy.has(user.id),
      last_seq: messages.length,
      last_msg: messages.at(-1) ?? null,
      unread: countUnread(group, user),
      lead_customer: lead?.customer ?? '',
      stage_label: lead?.stage ?? '',
      task_tag: '',
    }
  }

  const pages = {
    /** Simulates a member who asks the user's agent a question. */
    '/ask': ({ searchParams }: URL) => {
      const group = findGroup(searchParams.get('group') ?? 'group-1')
      const body = `@${agentId} ${searchParams.get('text') ?? 'Is anybody there?'}`
      // `say` runs first and fills `mentions`, which `addIfMentioned` reads; the agent is found
      // there because it is a member of the group.
      questions.addIfMentioned(group, say(group, toMember('Ada Brandt'), { body }))
    },
    /** Simulates another member who writes to a group, optionally many times. */
    '/say': ({ searchParams }: URL) => {
      const group = findGroup(searchParams.get('group') ?? 'group-1')
      const name = searchParams.get('as') ?? 'Ada Brandt'
      const isSystem = name === 'system'
      const text = searchParams.get('text') ?? 'Is anybody there?'
      const times = Number(searchParams.get('times') ?? 1)
      // With `times=3` the texts end in (1), (2) and (3); a single message gets no number. These
      // messages are not queued as questions, even if they mention the agent.
      for (let time = 1; time <= times; time++) {
        say(group, toMember(name), {
          body: times > 1 ? `${text} (${time})` : text,
          sender_kind: isSystem ? 'system' : 'user',
        })
      }
      return { id: group.id, messages: group.messages.length }
    },
    /** Simulates an edit of a message, or its recall when no text is given. */
    '/edit': ({ searchParams }: URL) => {
      const group = findGroup(searchParams.get('group') ?? 'group-1')
      // Defaults to the newest message, whose `seq` equals the length; in an empty group that is 0
      // and is refused.
      const message = findMessage(group, searchParams.get('seq') ?? group.messages.length)
      const body = searchParams.get('text')
      Object.assign(message, body ? { body } : { kind: 'revoked', body: '' })
      return message
    },
    /** Removes a group's files, as the platform does with old ones. */
    '/clean': ({ searchParams }: URL) => {
      for (const message of findGroup(searchParams.get('group') ?? 'group-1').messages) {
        if (message.kind !== 'file') continue
        // Dropping the path is what marks a file as removed: `im_files` then lists it as expired,
        // and `im_file_get` refuses it.
        const { path: _, ...rest } = JSON.parse(message.body)
        message.body = JSON.stringify(rest)
      }
    },
  }
  return { tools, pages }
}

/**
 * Higher ranks come first in `im_sync`, so the platform's pin outranks the user's own.
 */
const rank = ({ system_pinned, pinnedBy }: Group, user: User) =>
  system_pinned ? 2 : pinnedBy.has(user.id) ? 1 : 0

const includes = (text: string, part: unknown) =>
  text.toLowerCase().includes(String(part).toLowerCase())
