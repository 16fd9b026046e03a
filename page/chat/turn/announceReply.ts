import { announce } from '../../ui/announce'
import { getDrawnText } from '../messages/content/copiedContent'

/** Time in milliseconds that the last part of a reply needs to be rendered. */
const drawingMs = 300

/** Makes screen readers read the whole latest reply of the chat on screen. */
export function announceReply(sessionId: string): void {
  setTimeout(() => {
    const chat = document.querySelector(`[data-session-id="${CSS.escape(sessionId)}"]`)
    const texts = chat?.querySelectorAll<HTMLElement>('[data-message-role=assistant] .markdown')
    const newest = [...(texts ?? [])].at(-1)
    if (newest) announce(getDrawnText(newest))
  }, drawingMs)
}
