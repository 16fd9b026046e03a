import { useState } from 'react'
import { unlessSame } from '../../core/unlessSame'
import type { ColabMember } from '../client/records'
import type { Person } from './members'

const toPerson = ({ uid, name, bot, avatar, avatar_url }: ColabMember): Person => ({
  uid,
  name,
  bot,
  avatar,
  avatar_url,
})

/** The group's members without presence, in an array that stays the same until one changes. */
export function usePeople(members: readonly ColabMember[]): readonly Person[] {
  const [people, setPeople] = useState<readonly Person[]>([])
  const now = unlessSame(people, members.map(toPerson))
  if (now !== people) setPeople(now)
  return now
}
