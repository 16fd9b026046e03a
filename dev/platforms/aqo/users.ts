import { createHash } from 'node:crypto'

export interface User {
  id: string
  account: string
  phone: string
  name: string
  role: string
  role_label: string
  level: string
  status: string
}

const partner = { role: 'partner', role_label: 'Partner', level: 'Silver', status: 'active' }

/** Unknown phone numbers sign in as the first user. */
export const users: readonly [User, ...User[]] = [
  { ...partner, id: 'mei', account: 'partner', phone: '13800000001', name: 'Mei Tan' },
  { ...partner, id: 'ada-brandt', account: 'ada', phone: '13800000002', name: 'Ada Brandt' },
]

/** Derived from the account name, so that a sign-in survives a restart of this server. */
export const tokenOf = ({ account }: User) =>
  `aqo_${createHash('sha256').update(account).digest('hex')}`
