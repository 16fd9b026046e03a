import type { ColabMember } from '../client/records'

/** The last two parts of a region, enough for people nearby. */
function shortRegion(region: string): string {
  const parts = region.split('·').flatMap((part) => part.trim() || [])
  return parts.slice(-2).join('·')
}

/** Where a member is, and whether the group is theirs. */
export function memberRoleLine({ role, region }: ColabMember, ownerText: string): string {
  const place = shortRegion(region)
  return role === 'owner' ? [place, ownerText].filter(Boolean).join(' · ') : place
}
