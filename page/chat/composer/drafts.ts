import { AppEvents, onAppEvent } from '../../core/chat/events'
import { createPerChat } from '../../core/perChat'

/** The composer of a chat that has no session yet. */
export const newChatDraft = 'new'

const drafts = createPerChat<string>({
  name: 'draft',
  empty: '',
  read: (stored) => stored,
  write: (text) => text,
  join: (left, text) => (text && text !== left ? `${left}\n${text}` : left),
})

/** The unsent text of a chat. */
export const { get: getDraft, set: setDraft, usePart: useDraftPart } = drafts
export const takeLeftDraft = drafts.takeLeft

export const useDraft = (chat: string) => useDraftPart(chat, (text) => text)

/** For text that comes from elsewhere: it never replaces what someone has typed. */
export function addToDraft(chat: string, text: string) {
  const draft = getDraft(chat)
  if (draft !== text) setDraft(chat, draft ? `${draft}\n${text}` : text)
}

/** For a chat that goes on as another one. */
export function moveDraft(from: string, to: string) {
  if (getDraft(from)) addToDraft(to, getDraft(from))
  setDraft(from, '')
}

onAppEvent(AppEvents.ADD_ACTIVE_SESSION, ({ sessionId, initialMessage, noAutoSubmit }) => {
  if (initialMessage && noAutoSubmit) addToDraft(sessionId, initialMessage.msg)
})

const removeSent = (sent: string) => (draft: string) =>
  draft.startsWith(sent) ? draft.slice(sent.length) : draft

/** For text that has gone out: what has been typed since then stays. */
export const clearDraft = (chat: string, sent: string) =>
  setDraft(chat, removeSent(sent)(getDraft(chat)))

/** For text that is on its way, and still in the text box. Returns the function that ends it. */
export const withholdDraft = (chat: string, sent: string) => drafts.withhold(chat, removeSent(sent))
