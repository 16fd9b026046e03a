import type { ColabMember } from '../client/records'
import { isAgent } from '../members/members'

export interface MemberMention {
  /** Of the "@" that opened the list. */
  start: number
  query: string
}

/** Chinese text has no blanks between its words. */
const beforeMention = /[\s\p{Script=Han}\u3000-\u303f\uff01-\uff0f\uff1a-\uff20]/u

/** Whom the user is about to call: an "@" that begins a word, with what follows it. */
export function findMemberMention(text: string, caret: number): MemberMention | undefined {
  const before = text.slice(0, caret)
  const start = before.lastIndexOf('@')
  const query = before.slice(start + 1)
  const beginsWord = start === 0 || beforeMention.test(before.charAt(start - 1))
  return start >= 0 && beginsWord && !/\s/.test(query) ? { start, query } : undefined
}

/** Agents first, as they answer at once. */
export function findCandidates(
  members: readonly ColabMember[],
  me: string,
  query: string,
): ColabMember[] {
  const wanted = query.toLowerCase()
  return members
    .filter(({ uid, name, role_label }) => {
      const isFound = [name, role_label].some((text) => text.toLowerCase().includes(wanted))
      return uid !== me && isFound
    })
    .sort((a, b) => Number(isAgent(b)) - Number(isAgent(a)))
}
