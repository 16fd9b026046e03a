import type { ColabMember } from '../client/records'

/** Splits the other members by whether they have read the message. */
export function splitReadMembers(members: readonly ColabMember[], me: string, seq: number) {
  const others = members.filter(({ uid }) => uid !== me)
  const hasRead = ({ last_read_seq }: ColabMember) => last_read_seq >= seq
  return {
    read: others.filter(hasRead),
    unread: others.filter((member) => !hasRead(member)),
  }
}
