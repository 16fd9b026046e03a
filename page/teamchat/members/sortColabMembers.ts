/*
 * Sorts members by rank and, within a rank, by name in Chinese collation order, into a new array.
 */
import type { ColabMember } from '../client/records'

const collator = new Intl.Collator('zh-Hans-CN')

/**
 * The role is tested first, so an owner ranks 0 even with a label that starts with 平台.
 */
const rankOf = ({ role, role_label }: ColabMember) =>
  role === 'owner' ? 0 : role_label.startsWith('平台') ? 2 : 1

/** The owner first, the platform's staff last. */
export const sortColabMembers = (members: readonly ColabMember[]): ColabMember[] =>
  members.toSorted((a, b) => rankOf(a) - rankOf(b) || collator.compare(a.name, b.name))
