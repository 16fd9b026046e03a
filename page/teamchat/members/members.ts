import type { ColabMember } from '../client/records'

/** A member without presence, which changes all the time. */
export type Person = Pick<ColabMember, 'uid' | 'name' | 'bot' | 'avatar' | 'avatar_url'>

const agentId = 'QEM-VORRA'

export const isAgent = ({ uid, bot }: Pick<ColabMember, 'uid' | 'bot'>) => bot || uid === agentId

const collator = new Intl.Collator('zh-Hans-CN')

const rankOf = ({ role, role_label }: ColabMember) =>
  role === 'owner' ? 0 : role_label.startsWith('平台') ? 2 : 1

/** The owner first, the platform's staff last. */
export const sortColabMembers = (members: readonly ColabMember[]): ColabMember[] =>
  members.toSorted((a, b) => rankOf(a) - rankOf(b) || collator.compare(a.name, b.name))

/** The last two parts of a region, enough for people nearby. */
function shortRegion(region: string): string {
  const parts = region.split('·').flatMap((part) => part.trim() || [])
  return parts.slice(-2).join('·')
}

export function memberRoleLine({ role, region }: ColabMember, ownerText: string): string {
  const place = shortRegion(region)
  return role === 'owner' ? [place, ownerText].filter(Boolean).join(' · ') : place
}

/** Name of a message's sender. For somebody who has left the group, the end of the id. */
export const nameOf = (
  uid: string,
  members: readonly Pick<ColabMember, 'uid' | 'name'>[],
): string => members.find((member) => member.uid === uid)?.name || uid.slice(-6)

/** Splits the other members by whether they have read the message. */
export function splitReadMembers(members: readonly ColabMember[], me: string, seq: number) {
  const others = members.filter(({ uid }) => uid !== me)
  const hasRead = ({ last_read_seq }: ColabMember) => last_read_seq >= seq
  return {
    read: others.filter(hasRead),
    unread: others.filter((member) => !hasRead(member)),
  }
}
