/*
 * Lets the test process see what a page writes to its stored chat queues. A script in the page
 * wraps the Storage methods and prints matching writes to the debug console, where a listener
 * recognises them by their prefix and passes on a summary with the message numbers.
 */
import type { ConsoleMessage, Page } from 'playwright-core'
import { numbersIn } from './places'

const mark = 'qem.chatQueue'

interface StoredQueue {
  messages: { content: string }[]
  sent: { content: string }[]
  paused: boolean
}

const list = (messages: { content: string }[]) =>
  messages.flatMap(({ content }) => numbersIn(content)).join(' ') || '-'

/** Summarises a window's stored queues: the waiting and the sent messages of each chat. */
function describe(entry: string): string {
  const queues: Record<string, StoredQueue> = JSON.parse(entry)
  const parts = Object.entries(queues).map(
    ([chat, { messages, sent, paused }]) =>
      `${chat.slice(-4)}: ${list(messages)}${paused ? ' (paused)' : ''}, sent ${list(sent)}`,
  )
  return parts.join('; ') || 'nothing'
}

/** Reports each change to a window's stored queues. Must be called again after a reload. */
export async function followQueue(page: Page, onChange: (kept: string, numbers: number[]) => void) {
  const isFirst = await page.evaluate((mark) => {
    // The flag lives on window and goes with the document, so a second call can't wrap the
    // wrapper, while a reloaded page gets a new one.
    if (Object.hasOwn(window, mark)) return false
    const { setItem, removeItem } = Storage.prototype
    const report = (name: string, entry: string) =>
      name.startsWith(mark) && console.debug(`${mark} ${entry}`)
    Storage.prototype.setItem = function (name, entry) {
      setItem.call(this, name, entry)
      report(name, entry)
    }
    Storage.prototype.removeItem = function (name) {
      removeItem.call(this, name)
      report(name, '{}')
    }
    Object.assign(window, { [mark]: true })
    return true
  }, mark)
  if (!isFirst) return
  // The Page outlives a reload and would keep the old listener, so changes would be reported
  // twice.
  page.removeAllListeners('console')
  page.on('console', (message: ConsoleMessage) => {
    const text = message.text()
    if (!text.startsWith(mark)) return
    const entry = text.slice(mark.length)
    onChange(describe(entry), numbersIn(entry))
  })
}
