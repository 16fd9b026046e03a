import { z } from 'zod'

const storageKey = 'qem-chat-history'
const longestAge = 30 * 24 * 60 * 60 * 1000
const mostEntries = 500

const entries = z.array(z.object({ content: z.string(), timestamp: z.number() }))
type ChatHistoryEntry = z.output<typeof entries>[number]

function setStoredMessages(messages: readonly ChatHistoryEntry[]) {
  try {
    localStorage.setItem(storageKey, JSON.stringify(messages))
  } catch (error) {
    console.error('Error saving message history:', error)
  }
}

function getStoredMessages(): readonly ChatHistoryEntry[] {
  try {
    const stored = entries.parse(JSON.parse(localStorage.getItem(storageKey) ?? '[]'))
    const oldest = Date.now() - longestAge
    const kept = stored.filter(({ timestamp }) => timestamp > oldest).slice(-mostEntries)
    if (kept.length < stored.length) setStoredMessages(kept)
    return kept
  } catch (error) {
    console.error('Error reading message history:', error)
    return []
  }
}

/** What was sent from any composer. All windows share it, so each use reads it anew. */
export const chatHistoryStore = {
  addMessage(content: string) {
    if (!content.trim()) return
    const stored = getStoredMessages()
    if (stored.at(-1)?.content === content) return
    setStoredMessages([...stored, { content, timestamp: Date.now() }].slice(-mostEntries))
  },

  /** The newest first. */
  getRecentMessages: (): readonly string[] =>
    getStoredMessages()
      .map(({ content }) => content)
      .reverse(),
}
