import type { ColabMessage } from '../../core/aqo/conversations'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { createStore } from '../../core/store'
import { fetchMessages, markRead } from './imTools'
import { mergeNewestPage, mergeOlderPage, nextPageSize, pageSize } from './mergeColabMessages'

interface State {
  /** Without a hole, in ascending order. */
  messages: readonly ColabMessage[]
  hasEarlier: boolean
  /** There are more, but the page holds enough of them. */
  loadCapped: boolean
  messagesLoading: boolean
}

const nothing: State = {
  messages: [],
  hasEarlier: false,
  loadCapped: false,
  messagesLoading: false,
}

/** How far back the list is loaded to join the last known message, such as after a long sleep. */
const mostPagesToKnown = 6
/** Likewise to a message that the reader has asked for, such as a search hit. */
const mostPagesToWanted = 40

/** The messages of the open conversation. */
export function createMessageList() {
  const store = createStore(nothing)
  let conversation = ''
  let isFirstPage = true
  let asked = 0
  let shown = 0
  let readMark = ''

  /**
   * The page with those before it, back to a message. Undefined when that one is too far away, or
   * another conversation has been opened meanwhile.
   */
  async function reachBack(
    page: readonly ColabMessage[],
    seq: number,
    mostPages: number,
  ): Promise<readonly ColabMessage[] | undefined> {
    const id = conversation
    let reached = page
    for (let pages = 0; pages <= mostPages; pages++) {
      const [first] = reached
      if (!first || first.seq <= seq) return reached
      if (pages === mostPages) return undefined
      const older = await fetchMessages(id, pageSize, first.seq)
      if (id !== conversation) return undefined
      if (older.length === 0) return reached
      reached = mergeOlderPage(reached, older)
    }
    return undefined
  }

  async function loadNewest(): Promise<void> {
    asked += 1
    const current = asked
    // An answer that was overtaken would take new messages away again.
    const isOutdated = () => current < shown
    const page = await fetchMessages(conversation, pageSize)
    if (isOutdated()) return
    const last = store.get().messages.at(-1)
    // After a long sleep more may be new than one page holds.
    const mayHaveHole = last && page.length >= pageSize && (page[0]?.seq ?? 0) > last.seq + 1
    const reached = mayHaveHole ? await reachBack(page, last.seq + 1, mostPagesToKnown) : page
    if (isOutdated()) return
    shown = current
    const { messages } = store.get()
    if (reached) store.set({ messages: mergeNewestPage(messages, reached) })
    else store.set({ messages: page, hasEarlier: true, loadCapped: false })
    if (isFirstPage) store.set({ hasEarlier: page.length === pageSize })
    isFirstPage = false
    await tellRead()
  }

  /** What a hidden window has received still waits for its reader. */
  async function tellRead(): Promise<void> {
    const newest = store.get().messages.at(-1)
    if (!newest || document.hidden) return
    const mark = `${conversation}:${newest.seq}`
    if (mark === readMark) return
    readMark = mark
    try {
      await markRead(conversation, newest.seq)
      dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
    } catch {
      // The next poll tells it again.
      if (readMark === mark) readMark = ''
    }
  }

  return {
    ...store,
    loadNewest,
    tellRead,

    open(id: string) {
      conversation = id
      isFirstPage = true
      readMark = ''
      // What is still on its way was asked for before, perhaps by another user.
      shown = asked + 1
      store.set(nothing)
    },

    /** True when older messages have come. */
    async loadEarlier(): Promise<boolean> {
      const id = conversation
      const { messages } = store.get()
      const size = nextPageSize(messages.length)
      if (size === 0) {
        store.set({ loadCapped: true, hasEarlier: false })
        return false
      }
      const page = await fetchMessages(id, size, messages[0]?.seq)
      if (id !== conversation) return false
      const merged = mergeOlderPage(store.get().messages, page)
      const loadCapped = nextPageSize(merged.length) === 0
      store.set({ messages: merged, hasEarlier: page.length === size && !loadCapped, loadCapped })
      return page.length > 0
    },

    /** True once the message is there, with all between it and the others. */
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
