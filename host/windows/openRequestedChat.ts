import type { BrowserWindow } from 'electron'
import type { ChatWindowRequest } from '../../bridge/records/system'
import { hasStoppedBackend } from '../backend/backends'
import { bringForward } from './bringForward'
import { listChatWindows } from './chatWindows'
import { createMainWindow } from './createMainWindow'
import { isWaitingFor, sendWhenReady } from './sendWhenReady'

/**
 * Sends a plain question to another open chat window, unless that one still waits for its own first
 * question. Everything else opens a new window.
 */
export async function openRequestedChat(
  sender: BrowserWindow,
  { query, dir, resumeSessionId, viewType, recipeId }: ChatWindowRequest = {},
): Promise<void> {
  const isQuestion = query && !resumeSessionId && !viewType && !recipeId
  const other = listChatWindows().find(
    (window) =>
      window !== sender &&
      !hasStoppedBackend(window) &&
      !isWaitingFor(window, 'set-initial-message'),
  )
  if (isQuestion && other) {
    bringForward(other)
    sendWhenReady(other, 'set-initial-message', query)
    return
  }
  await createMainWindow({ initialMessage: query, dir, resumeSessionId, viewType, recipeId })
}
