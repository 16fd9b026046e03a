import type { ColabLead } from '../../../core/aqo/leads'
import type { NavProjectGroup } from '../aqo/navProjectGroup'
import type { NavSession } from '../sessions/navSession'
import { isSearch, matches, scoreOf } from './searchTerms'

interface Searched {
  query: string
  sessions: readonly NavSession[]
  groups: readonly NavProjectGroup[]
  /** Deals that the platform found for the query. */
  leads: readonly ColabLead[]
}

export const leadTitle = ({ title, customer }: ColabLead) => title || customer

const fieldsOf = (lead: ColabLead) => [
  leadTitle(lead),
  lead.customer,
  lead.contact,
  lead.phone,
  lead.need,
]

/**
 * Filters the sidebar's lists. Deals show only during a search, and only without a project group.
 */
export function findMatches({ query, sessions, groups, leads }: Searched) {
  if (!isSearch(query)) return { sessions, groups, leads: [], count: 0 }
  const withGroup = new Set(groups.map(({ lead_id }) => lead_id))
  const found = {
    sessions: sessions.filter(({ name }) => matches([name], query)),
    groups: groups.filter(({ name, lead_id, customer }) =>
      matches([name, lead_id, customer], query),
    ),
    leads: leads
      .filter(({ id }, index) => leads.findIndex((lead) => lead.id === id) === index)
      .filter(({ id }) => id.trim() && !withGroup.has(id))
      .filter((lead) => matches(fieldsOf(lead), query))
      .sort((a, b) => scoreOf(fieldsOf(b), query) - scoreOf(fieldsOf(a), query)),
  }
  return { ...found, count: found.sessions.length + found.groups.length + found.leads.length }
}
