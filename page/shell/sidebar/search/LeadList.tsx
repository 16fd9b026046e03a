import { useState } from 'react'
import { useIntl } from 'react-intl'
import { buildAqoCrmUrl } from '../../../core/aqo/crmUrl'
import type { ColabLead } from '../../../core/aqo/leads'
import { ButtonList, ListButton } from '../ButtonList'
import { navMessages as messages } from '../messages'
import { SectionHeader } from '../SectionHeader'
import { leadTitle } from './findMatches'
import { Highlighted } from './Highlighted'

const joined = (parts: string[]) => parts.filter(Boolean).join(' · ')

/** Deals that match the search and have no project group yet. */
export function LeadList({ leads, query }: { leads: readonly ColabLead[]; query: string }) {
  const { formatMessage } = useIntl()
  const [open, setOpen] = useState(true)
  if (leads.length === 0) return null
  return (
    <ButtonList aria-label={formatMessage(messages.leadsWithoutGroup)} className="mb-2">
      <SectionHeader
        open={open}
        onClick={() => setOpen(!open)}
        title={formatMessage(messages.leadsWithoutGroupTip)}
        data-testid="nav-leads-without-group-header"
      >
        <span className="truncate">{formatMessage(messages.leadsWithoutGroup)}</span>
        <span
          data-testid="nav-leads-without-group-count"
          className="rounded-sm bg-background-secondary px-1"
        >
          {leads.length}
        </span>
      </SectionHeader>
      {open &&
        leads.map((lead) => {
          const { id, customer, contact } = lead
          const title = leadTitle(lead)
          return (
            <ListButton
              key={id}
              data-testid={`nav-lead-without-group-${id}`}
              title={formatMessage(messages.openDealInAqo, { name: title })}
              onClick={() => hostBridge.openExternal(buildAqoCrmUrl(lead)).catch(() => {})}
              className="block w-full cursor-pointer rounded-md px-2 py-1 text-left text-sm transition-colors hover:bg-background-secondary focus-visible:-outline-offset-2"
            >
              <span className="block truncate">
                <Highlighted text={title} query={query} />
              </span>
              {(customer || contact) && (
                <span
                  className="block truncate text-text-quiet text-xs"
                  title={joined([customer, contact && `联系人 ${contact}`])}
                >
                  <Highlighted text={joined([customer, contact])} query={query} />
                </span>
              )}
            </ListButton>
          )
        })}
    </ButtonList>
  )
}
