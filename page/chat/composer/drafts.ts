import { AppEvents, onAppEvent } from '../../core/appEvents'
import { closeGaps } from '../../core/consent/revealText'
import { standstillMs } from '../../core/consent/standstill'
import { createChatDrafts } from '../../core/drafts/chatDrafts'

/** Key for the draft of a chat that has no session yet. */
export const newChatDraft = 'new'

const drafts = createChatDrafts<string>({
  name: 'draft',
  empty: '',
  read: (stored) => stored,
  write: (text) => text,
  join: (left, text) => (text && text !== left ? `${left}\n${text}` : left),
})

/** The unsent text of a chat. It outlives the window, up to the size limits in `draftStorage.ts`. */
export const { get: getDraft, set: setDraft, usePart: useDraftPart } = drafts
export const takeLeftDraft = drafts.takeLeft

export const useDraft = (chat: string) => useDraftPart(chat, (text) => text)

/** The drafts that links and apps have written, by chat. */
const suggested = new Map<string, { text: string; time: number }>()

/** Sets a draft with text from a link or an app. */
export function suggestDraft(chat: string, text: string) {
  if (text === getDraft(chat)) return
  suggested.set(chat, { text, time: performance.now() })
  setDraft(chat, text)
}

/** Whether the draft is still as a link or an app has written it. */
export const isSuggested = (chat: string): boolean => suggested.get(chat)?.text === getDraft(chat)

/**
 * Whether a link or an app has written into the draft just now. The user can't have read that yet, so
 * Enter was meant for the text before.
 */
export const isUnread = (chat: string): boolean =>
  performance.now() - (suggested.get(chat)?.time ?? Number.NEGATIVE_INFINITY) < standstillMs

/** Appends text that the user hasn't typed, without replacing the draft. */
export function addToDraft(chat: string, given: string, isFromLink = false) {
  const draft = getDraft(chat)
  const text = isFromLink ? closeGaps(given) : given
  const set = isFromLink ? suggestDraft : setDraft
  if (draft !== text) set(chat, draft ? `${draft}\n${text}` : text)
}

/** Moves a draft to the chat that continues the old one. */
export function moveDraft(from: string, to: string) {
  if (getDraft(from)) addToDraft(to, getDraft(from))
  setDraft(from, '')
}

onAppEvent(AppEvents.ADD_ACTIVE_SESSION, ({ sessionId, initialMessage, noAutoSubmit }) => {
  if (initialMessage && noAutoSubmit)
    addToDraft(sessionId, initialMessage.msg, initialMessage.isFromLink)
})

const removeSent = (sent: string) => (draft: string) => {
  if (draft.startsWith(sent)) return draft.slice(sent.length)
  // Meanwhile the text of a closed window may have been put before it.
  const at = draft.indexOf(`\n${sent}`)
  if (at < 0) return draft
  const typedAfter = draft.slice(at + 1 + sent.length)
  return draft.slice(0, typedAfter ? at + 1 : at) + typedAfter
}

/** Removes sent text from the draft and keeps what was typed after it. */
export const clearDraft = (chat: string, sent: string) =>
  setDraft(chat, removeSent(sent)(getDraft(chat)))

/**
 * Keeps text in the text box while it is being sent, but not in storage, where a reload would bring
 * it back. Returns a function that ends this.
 */
export const withholdDraft = (chat: string, sent: string) => drafts.withhold(chat, removeSent(sent))
