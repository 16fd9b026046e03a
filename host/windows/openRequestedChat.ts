import type { BrowserWindow } from 'electron'
import type { ChatWindowRequest } from '../../bridge/records/system'
import { bringForward } from './bringForward'
import { createMainWindow } from './createMainWindow'
import { findChatForQuestion } from './launcher/findChatForQuestion'
import { sendWhenReady } from './sendWhenReady'

/** Sends a plain question to an open chat if one can take it. Else opens a new window. */
export async function openRequestedChat(
  sender: BrowserWindow,
  { query, dir, resumeSessionId, viewType, recipeId }: ChatWindowRequest = {},
): Promise<void> {
  const isQuestion = query && !resumeSessionId && !viewType && !recipeId
  const chat = isQuestion && findChatForQuestion(sender)
  if (chat) {
    bringForward(chat)
    sendWhenReady(chat, 'set-initial-message', query)
    return
  }
  await createMainWindow({ initialMessage: query, dir, resumeSessionId, viewType, recipeId })
}
