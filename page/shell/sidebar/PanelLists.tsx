import { useIntl } from 'react-intl'
import { describeAqoError } from '../../core/aqo/describeAqoError'
import { useStore } from '../../core/store'
import { ProjectGroupList } from './aqo/ProjectGroupList'
import type { AqoSections } from './aqo/useAqoSections'
import { navMessages as messages, navigationPanelMessages } from './messages'
import { NavRowsSkeleton } from './NavRowsSkeleton'
import { findMatches } from './search/findMatches'
import { LeadList } from './search/LeadList'
import { MessageHits } from './search/MessageHits'
import { isSearch } from './search/searchTerms'
import { ChatList, type ChatListProps } from './sessions/ChatList'

/** The scrolling part of the sidebar: groups, deals, messages and chats that match the search. */
export function PanelLists({ aqo, ...chats }: ChatListProps & { aqo: AqoSections }) {
  const intl = useIntl()
  const { formatMessage } = intl
  const { query } = useStore(aqo.search)
  const { items: leads, running: searchesLeads } = useStore(aqo.search.leads)
  const { items: messageHits } = useStore(aqo.search.messages)
  const { groups, loaded, loadError } = useStore(aqo.groups)
  const found = findMatches({
    query,
    sessions: chats.recent.recentSessions,
    groups: aqo.isShown ? groups : [],
    leads,
  })
  const searching = isSearch(query)
  const terms = { query: query.trim(), count: found.count }
  const hasNoMatch = searching && found.count === 0 && messageHits.length === 0

  return (
    <>
      <ProjectGroupList groups={found.groups} query={query} togglePin={aqo.groups.togglePin} />
      {aqo.needsSignIn && (
        <button
          type="button"
          data-testid="nav-aqo-signin-hint"
          title={formatMessage(messages.aqoSignInTip)}
          onClick={() => chats.recent.handleNavClick('/settings?section=aqo')}
          className="mb-2 w-full cursor-pointer rounded-md border border-border-primary border-dashed px-2 py-1.5 text-left text-text-quiet text-xs transition-colors hover:bg-background-secondary hover:text-text-primary"
        >
          {formatMessage(messages.aqoSignInHint)}
        </button>
      )}
      {aqo.isShown &&
        !loaded &&
        found.groups.length === 0 &&
        (loadError ? (
          <p className="mb-2 flex gap-1.5 px-2 text-text-quiet text-xs">
            <span className="mt-1 size-2 shrink-0 rounded-full bg-background-danger" />
            <span className="min-w-0 break-words">
              {formatMessage(messages.groupsError, { error: describeAqoError(loadError, intl) })}
            </span>
          </p>
        ) : (
          <NavRowsSkeleton />
        ))}
      <LeadList leads={found.leads} query={query} />
      {searching && (
        <>
          <MessageHits search={aqo.search} query={query} groups={groups} />
          <p role="status" className="px-2 py-1 text-text-quiet text-xs">
            {found.count > 0 && formatMessage(messages.matchCount, terms)}
            {hasNoMatch && formatMessage(messages.noMatchTerms, terms)}
          </p>
        </>
      )}
      {hasNoMatch && !searchesLeads ? (
        <p className="px-2 py-1 text-text-quiet text-xs">{formatMessage(messages.noMatchHint)}</p>
      ) : (
        <>
          {aqo.isShown && found.sessions.length > 0 && (
            <h3 className="flex h-7 items-center px-2 text-text-quiet text-xs">
              {formatMessage(navigationPanelMessages.chats)}
            </h3>
          )}
          <ChatList {...chats} shown={found.sessions} isSearching={searching} />
        </>
      )}
    </>
  )
}
