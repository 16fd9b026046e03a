import type { ColabMember } from '../client/records'

/** A member without presence, which changes all the time. */
export type Person = Pick<ColabMember, 'uid' | 'name' | 'bot' | 'avatar' | 'avatar_url'>

const agentId = 'QEM-VORRA'

export const isAgent = ({ uid, bot }: Pick<ColabMember, 'uid' | 'bot'>) => bot || uid === agentId

/** Name of a message's sender. For somebody who has left the group, the end of the id. */
export const nameOf = (
  uid: string,
  members: readonly Pick<ColabMember, 'uid' | 'name'>[],
): string => members.find((member) => member.uid === uid)?.name || uid.slice(-6)
