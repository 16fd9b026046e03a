/*
 * Builds the handlers with which a component opens, duplicates, exports, imports and deletes
 * sessions. The asynchronous ones await the operation, show a success toast and turn a thrown
 * error into an error toast, so a failed operation doesn't reject towards the caller. Duplicating
 * and importing also dispatch SESSION_CREATED once the backend call has resolved. The only state
 * kept between calls is the set of ids that are being duplicated.
 */
import { useRef } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { getErrorMessage } from '../../core/errors'
import { saveTextFile } from '../../core/saveTextFile'
import { nameOrUntitled } from '../../core/session/sessionDisplayName'
import type { SessionListItem } from '../../core/session/sessionList'
import { exportSession, forkSession, importSession } from '../../core/session/sessionOperations'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { sessionsMessages as messages } from './messages'
import { removeSession } from './removeSession'

/** Actions for a single session. */
export type SessionAction =
  | 'open'
  | 'openNewWindow'
  | 'toggle'
  | 'edit'
  | 'duplicate'
  | 'exportJson'
  | 'exportMarkdown'
  | 'delete'

export type OnSessionAction = (action: SessionAction, session: SessionListItem) => void

const reasonOf = (error: unknown) => getErrorMessage(error, 'Unknown error')

/**
 * The keys are also the formats that exportAs accepts, and they go to exportSession unchanged.
 */
const endings = { json: '.json', markdown: '.md' }

/** Actions for sessions. Each one shows its result or error as a toast. */
export function useSessionActions() {
  const intl = useIntl()
  const { formatMessage } = intl
  // A ref, not state: a second click must see the change at once, before the next render. It holds
  // ids, so different sessions can be duplicated at the same time.
  const duplicating = useRef(new Set<string>())

  const succeed = (msg: string) => showSuccessToast({ msg })
  const fail = (msg: string) => showErrorToast({ msg })

  return {
    openInNewWindow({ id, workingDir }: SessionListItem) {
      hostBridge.createChatWindow({ dir: workingDir, resumeSessionId: id, viewType: 'pair' })
    },

    async duplicate(session: SessionListItem) {
      // No await stands between this check and the add, so two quick calls can't both pass. The
      // second one ends without a toast.
      if (duplicating.current.has(session.id)) return
      duplicating.current.add(session.id)
      try {
        await forkSession(session.id)
        dispatchAppEvent(AppEvents.SESSION_CREATED)
        succeed(
          formatMessage(messages.toastDuplicated, { name: nameOrUntitled(session.name, intl) }),
        )
      } catch (error) {
        fail(formatMessage(messages.toastDuplicateFailed, { error: reasonOf(error) }))
      } finally {
        // Runs after a failure too. Otherwise this id would stay blocked for as long as the
        // component is mounted.
        duplicating.current.delete(session.id)
      }
    },

    async exportAs(format: keyof typeof endings, session: SessionListItem) {
      try {
        // The export is awaited first, so if it fails, saveTextFile is never called. A session
        // named "Plan" exported as markdown gets the default path "Plan.md".
        const filePath = await saveTextFile(await exportSession(session.id, format), {
          title: formatMessage(messages.actionExport),
          defaultPath: nameOrUntitled(session.name, intl) + endings[format],
        })
        // Without a path nothing is reported, neither success nor failure.
        if (filePath) succeed(formatMessage(messages.toastExported))
      } catch (error) {
        fail(formatMessage(messages.toastExportFailed, { error: reasonOf(error) }))
      }
    },

    async importFile() {
      try {
        const file = await hostBridge.selectImportSessionFile()
        if (!file) return
        // Thrown so that a file that couldn't be read ends in the same toast as a failed import.
        if (file.error) throw new Error(file.error)
        await importSession(file.contents)
        dispatchAppEvent(AppEvents.SESSION_CREATED)
        succeed(formatMessage(messages.toastImported))
      } catch (error) {
        fail(formatMessage(messages.toastImportFailed, { error: reasonOf(error) }))
      }
    },

    async deleteOne(session: SessionListItem) {
      try {
        await removeSession(session.id)
        succeed(formatMessage(messages.toastDeleted))
      } catch (error) {
        const failure = { name: nameOrUntitled(session.name, intl), error: reasonOf(error) }
        fail(formatMessage(messages.toastDeleteFailed, failure))
      }
    },

    /** Deletes sessions one by one and continues after errors. */
    async deleteSeveral(sessions: readonly SessionListItem[]) {
      const reasons: string[] = []
      for (const { id } of sessions) {
        try {
          await removeSession(id)
        } catch (error) {
          reasons.push(reasonOf(error))
        }
      }
      // With 5 sessions and 2 failures, this is 3, and both toasts appear: one counts 3 deleted,
      // the other 2 failed. An empty list shows neither.
      const deleted = sessions.length - reasons.length
      if (deleted > 0) succeed(formatMessage(messages.toastDeletedCount, { count: deleted }))
      // Only the first reason is shown, next to the count of failures. The check is against
      // undefined, so an empty reason still counts as one.
      const [error] = reasons
      if (error !== undefined) {
        const failure = { count: reasons.length, error }
        fail(formatMessage(messages.toastDeleteFailedCount, failure))
      }
    },
  }
}
