import { type ChatMessage, joinMessageText } from '../chat/messages'
import { isAutomatic } from '../chat/ownPrompts'

/** Phrases by which people ask to be reminded of something. */
const markers = ['记一下', '记住', '回头提醒', '别忘了', '待办：', '待办:']
const mostItems = 3
const shortestItem = 4
const longestItem = 200

function readItem(line: string): string | undefined {
  const marker = markers.find((phrase) => line.includes(phrase))
  if (!marker) return undefined
  const rest = line
    .slice(line.indexOf(marker) + marker.length)
    .replace(/^[\s:：,，、]+/, '')
    .replace(/[。；;]?\s*$/, '')
  const letters = [...rest].slice(0, longestItem)
  return letters.length < shortestItem ? undefined : letters.join('')
}

export function extractReminderLoops(text: string): string[] {
  const items = new Set(text.split('\n').map(readItem))
  items.delete(undefined)
  return [...items].filter((item) => item !== undefined).slice(0, mostItems)
}

/** Lets the platform watch follow up what the user wants to be reminded of. */
export async function handOverReminders(message: ChatMessage): Promise<void> {
  // What the page writes by itself may quote anybody.
  if (isAutomatic(message)) return
  try {
    if ((await hostBridge.getSetting('enableAqoWatch')) !== true) return
    for (const item of extractReminderLoops(joinMessageText(message)))
      await hostBridge.addAqoWatchLoop(item)
  } catch {
    // Reminders are an extra: the message goes out all the same.
  }
}
