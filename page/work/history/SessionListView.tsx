import { useDeferredValue, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useDebouncedValue } from '../../core/hooks/useDebouncedValue'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import type { SessionListItem } from '../../core/session/sessionList'
import { useStore } from '../../core/store'
import { PageHeader, PageShell } from '../../ui/PageShell'
import { findShortcutLabel } from '../../ui/search/findShortcutLabel'
import { SearchContainer } from '../../ui/search/SearchContainer'
import { useKeptTerm } from '../../ui/search/useKeptTerm'
import { planNextFocus } from '../../ui/takeOverFocus'
import { type Deletion, DeletionQuestion } from './DeletionQuestion'
import { EditSessionModal } from './EditSessionModal'
import { HistoryContent } from './HistoryContent'
import { HistoryToolbar } from './HistoryToolbar'
import { createHistoryLoader } from './historyLoader'
import { sessionsMessages as messages } from './messages'
import { findSessionCard } from './SessionCard'
import { listSelected, type Selection, toggle } from './selection'
import { useIncludeAcp } from './useIncludeAcp'
import { type SessionAction, useSessionActions } from './useSessionActions'

const typingPauseMs = 300

/** Chat history: all sessions of the backend, to search and reopen. */
export function SessionListView({ onOpen }: { onOpen: (sessionId: string) => void }) {
  const { formatMessage } = useIntl()
  const [history] = useState(createHistoryLoader)
  const state = useStore(history)
  // Deferred, so that typing and scrolling stay smooth while more pages arrive.
  const shown = useDeferredValue(state)
  const [term, setTerm] = useKeptTerm()
  const keyword = useDebouncedValue(term, term ? typingPauseMs : 0)
  const [includeAcp, setIncludeAcp] = useIncludeAcp()
  const [selection, setSelection] = useState<Selection>()
  const [renamed, setRenamed] = useState<SessionListItem>()
  const [deletion, setDeletion] = useState<Deletion>()
  const actions = useSessionActions()

  useEffect(history.follow, [])
  useEffect(() => void history.load({ keyword, includeAcp }), [history, keyword, includeAcp])

  const handlers: Record<SessionAction, (session: SessionListItem) => void> = {
    open: ({ id }) => onOpen(id),
    openNewWindow: actions.openInNewWindow,
    toggle: (session) => selection && setSelection(toggle(selection, session)),
    edit: setRenamed,
    duplicate: actions.duplicate,
    exportJson: (session) => actions.exportAs('json', session),
    exportMarkdown: (session) => actions.exportAs('markdown', session),
    delete: (session) => setDeletion({ session }),
  }
  const onAction = useStableCallback((action: SessionAction, session: SessionListItem) =>
    handlers[action](session),
  )

  async function remove(confirmed: Deletion) {
    setDeletion(undefined)
    if ('session' in confirmed) {
      const moveFocus = planNextFocus(findSessionCard(confirmed.session.id))
      await actions.deleteOne(confirmed.session)
      moveFocus()
    } else {
      setSelection(undefined)
      await actions.deleteSeveral(confirmed.selected)
    }
    await history.refreshAll()
  }

  return (
    <PageShell>
      <PageHeader
        title={formatMessage(messages.chatHistory)}
        description={formatMessage(messages.chatHistoryDesc, { shortcut: findShortcutLabel() })}
      >
        <HistoryToolbar
          sessions={state.sessions}
          selection={selection}
          setSelection={setSelection}
          includeAcp={includeAcp}
          setIncludeAcp={setIncludeAcp}
          onImport={actions.importFile}
          onDelete={() =>
            selection && setDeletion({ selected: listSelected(selection, state.sessions) })
          }
        />
      </PageHeader>
      <SearchContainer
        placeholder={formatMessage(messages.searchPlaceholder)}
        initialTerm={term}
        onSearch={setTerm}
        showCaseSensitive={false}
        showNavigation={false}
        highlightMatches={false}
        className="flex min-h-0 flex-1 flex-col [&>search]:mx-auto [&>search]:w-full [&>search]:max-w-6xl [&>search]:shrink-0 [&>search]:px-8"
      >
        <HistoryContent
          {...shown}
          onRetry={history.retry}
          selection={selection}
          onAction={onAction}
        />
      </SearchContainer>
      <EditSessionModal session={renamed} onClose={() => setRenamed(undefined)} />
      <DeletionQuestion
        deletion={deletion}
        onConfirm={remove}
        onCancel={() => setDeletion(undefined)}
      />
    </PageShell>
  )
}
