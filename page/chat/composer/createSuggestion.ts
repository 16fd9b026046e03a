import { closeGaps } from '../../core/consent/revealText'
import { getDraft, getSuggestion, suggestDraft } from './drafts'
import { keepCaret } from './keepCaret'

/**
 * Returns a function that appends a suggested message to a chat's draft, for the user to send. A
 * new suggestion replaces the previous one unless the user has edited it. None is taken while the user
 * reads the draft to send it: an app with ever new ones would keep them from sending anything.
 */
export function createSuggestion(chat: string): (text: string) => void {
  let suggested = ''
  return (given) => {
    if (getSuggestion(chat)?.isHeld) return
    const text = closeGaps(given)
    const draft = getDraft(chat)
    const isUntouched = suggested !== '' && draft.endsWith(suggested)
    const typed = isUntouched ? draft.slice(0, -suggested.length) : draft
    suggested = typed ? `\n${text}` : text
    keepCaret(() => suggestDraft(chat, typed, text))
  }
}
