import { foldCase } from '../../ui/foldCase'
import type { ColabMember } from '../client/records'
import { isAgent } from '../members/members'

export interface MemberMention {
  /** Position of the "@" in the text. */
  start: number
  query: string
}

/** Characters that may precede the "@" of a mention. Chinese has no blanks between words. */
const beforeMention = /[\s\p{Script=Han}\u3000-\u303f\uff01-\uff0f\uff1a-\uff20]/u

/** The mention being typed: an "@" at the start of a word, and the text up to the caret. */
export function findMemberMention(text: string, caret: number): MemberMention | undefined {
  const before = text.slice(0, caret)
  const start = before.lastIndexOf('@')
  const query = before.slice(start + 1)
  const beginsWord = start === 0 || beforeMention.test(before.charAt(start - 1))
  return start >= 0 && beginsWord && !/\s/.test(query) ? { start, query } : undefined
}

/** Members who match a mention. Agents come first, as they reply at once. */
export function findCandidates(
  members: readonly ColabMember[],
  me: string,
  query: string,
): ColabMember[] {
  const wanted = foldCase(query)
  return members
    .filter(({ uid, name, role_label }) => {
      const isFound = [name, role_label].some((text) => foldCase(text).includes(wanted))
      return uid !== me && isFound
    })
    .sort((a, b) => Number(isAgent(b)) - Number(isAgent(a)))
}
