import { announce } from '../../ui/announce'
import { getDrawnText } from '../messages/content/drawnContent'

/** By then the end of a reply is drawn. */
const drawingMs = 300

/** Has screen readers read the newest reply of the chat on screen, as a whole. */
export function announceReply(sessionId: string): void {
  setTimeout(() => {
    const chat = document.querySelector(`[data-session-id="${CSS.escape(sessionId)}"]`)
    const texts = chat?.querySelectorAll<HTMLElement>('[data-message-role=assistant] .markdown')
    const newest = [...(texts ?? [])].at(-1)
    if (newest) announce(getDrawnText(newest))
  }, drawingMs)
}
