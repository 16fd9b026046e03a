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

/** For text that has gone out: what has been typed since then stays. */
export function clearDraft(chat: string, sent: string) {
  const draft = getDraft(chat)
  if (draft.startsWith(sent)) setDraft(chat, draft.slice(sent.length))
}
