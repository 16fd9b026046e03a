import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import type { ColabMessage } from '../../core/aqo/conversations'
import { openColabConversation } from '../../core/aqo/openConversation'
import { createNewest } from '../../core/createNewest'
import { createStore } from '../../core/store'
import { fetchMessages, markRead } from './imTools'
import { mergeNewestPage, mergeOlderPage } from './mergeColabMessages'

interface State {
  /** Ascending, without gaps. */
  messages: readonly ColabMessage[]
  hasEarlier: boolean
  /** There are more messages, but the window has loaded as many as it holds. */
  loadCapped: boolean
  messagesLoading: boolean
  /** Why the conversation couldn't be loaded, until a load succeeds. */
  loadError: unknown
}

const nothing: State = {
  messages: [],
  hasEarlier: false,
  loadCapped: false,
  messagesLoading: false,
  loadError: undefined,
}

const pageSize = 50
/** Most messages that the window holds. */
const mostLoaded = 400

/** Size of the next page of older messages; 0 when that many are loaded. */
const nextPageSize = (loaded: number) => Math.max(0, Math.min(pageSize, mostLoaded - loaded))

/** Most pages loaded to close the gap to the last known message, such as after a long sleep. */
const mostPagesToKnown = 6
/** Most pages loaded to reach a message that the reader asked for, such as a search hit. */
const mostPagesToWanted = 40

/** The messages of the open conversation. */
export function createMessageList() {
  const store = createStore(nothing)
  let conversation = ''
  const startOver = createNewest()
  let isStillOpen = startOver()
  let isFirstPage = true
  let asked = 0
  let shown = 0
  let readMark = ''

  /**
   * Loads the messages before `page`, back to `seq`. Undefined when that is too far back, or
   * another conversation was opened meanwhile.
   */
  async function reachBack(
    page: readonly ColabMessage[],
    seq: number,
    mostPages: number,
  ): Promise<readonly ColabMessage[] | undefined> {
    const isWanted = isStillOpen
    let reached = page
    for (let pages = 0; pages <= mostPages; pages++) {
      const [first] = reached
      if (!first || first.seq <= seq) return reached
      if (pages === mostPages) return undefined
      const older = await fetchMessages(conversation, pageSize, first.seq)
      if (!isWanted()) return undefined
      if (older.length === 0) return reached
      reached = mergeOlderPage(reached, older)
    }
    return undefined
  }

  async function loadNewest(): Promise<void> {
    asked += 1
    const current = asked
    // A stale response would remove newer messages from the list.
    const isOutdated = () => current < shown
    const page = await fetchMessages(conversation, pageSize)
    if (isOutdated()) return
    const last = store.get().messages.at(-1)
    // After the computer slept, there may be more new messages than one page holds.
    const mayHaveHole = last && page.length >= pageSize && (page[0]?.seq ?? 0) > last.seq + 1
    const reached = mayHaveHole ? await reachBack(page, last.seq + 1, mostPagesToKnown) : page
    if (isOutdated()) return
    shown = current
    const { messages } = store.get()
    if (reached) store.set({ messages: mergeNewestPage(messages, reached) })
    else store.set({ messages: page, hasEarlier: true, loadCapped: false })
    if (isFirstPage) store.set({ hasEarlier: page.length === pageSize })
    isFirstPage = false
    store.set({ loadError: undefined })
    await markNewestRead()
  }

  /**
   * Marks the newest message as read. Not in a hidden window or behind another screen, where nobody
   * can have read it: requests may end after the user has left the team chat.
   */
  async function markNewestRead(): Promise<void> {
    const newest = store.get().messages.at(-1)
    if (!newest || document.hidden || openColabConversation.get() !== conversation) return
    const mark = `${conversation}:${newest.seq}`
    if (mark === readMark) return
    readMark = mark
    try {
      await markRead(conversation, newest.seq)
      dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
    } catch {
      // Lets the next poll try again.
      if (readMark === mark) readMark = ''
    }
  }

  return {
    ...store,
    loadNewest,
    markNewestRead,

    open(id: string) {
      conversation = id
      isStillOpen = startOver()
      isFirstPage = true
      readMark = ''
      // Makes running requests stale: they may be another user's.
      shown = asked + 1
      store.set(nothing)
    },

    /** True when older messages were added. */
    async loadEarlier(): Promise<boolean> {
      const isWanted = isStillOpen
      const { messages } = store.get()
      const size = nextPageSize(messages.length)
      if (size === 0) {
        store.set({ loadCapped: true, hasEarlier: false })
        return false
      }
      const page = await fetchMessages(conversation, size, messages[0]?.seq)
      if (!isWanted()) return false
      const merged = mergeOlderPage(store.get().messages, page)
      const loadCapped = nextPageSize(merged.length) === 0
      store.set({ messages: merged, hasEarlier: page.length === size && !loadCapped, loadCapped })
      return page.length > 0
    },

    /** Loads older messages back to `seq`. False when that can't be reached. */
    async ensureSeqLoaded(seq: number): Promise<boolean> {
      const { messages } = store.get()
      const has = (list: readonly ColabMessage[]) => list.some((message) => message.seq === seq)
      if (has(messages)) return true
      if (seq <= 0 || messages.length === 0) return false
      const reached = await reachBack(messages, seq, mostPagesToWanted).catch(() => undefined)
      if (!reached || !has(reached)) return false
      store.set({ messages: mergeOlderPage(reached, store.get().messages) })
      return true
    },
  }
}
