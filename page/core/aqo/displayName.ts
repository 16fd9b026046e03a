import type { AqoUser } from '../../../bridge/records/aqo'

const partnerLabels: Partial<Record<string, string>> = {
  channel: '渠道合伙人',
  direct: 'Quon直营',
}

/** The user's role on the platform, in the platform's own wording. */
export function aqoRoleLabel({ role, nature = '', duty_label, role_label }: AqoUser): string {
  if (role === 'platform') return duty_label || '平台管理'
  if (role === 'partner') return partnerLabels[nature.trim()] ?? '城市合伙人'
  if (role === 'fde') return '交付合伙人'
  return role_label || role || ''
}

/** Name to greet the user with: the role when the account's name is only a phone number. */
export function aqoDisplayName(user: AqoUser): string {
  const name = user.name?.trim()
  return name && !/^[\d\s+-]{6,}$/.test(name) ? name : aqoRoleLabel(user)
}
