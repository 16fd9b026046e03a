import { AqoToolError } from '../../core/aqo/callAqoTool'
import { type ColabConversation, syncConversations } from '../../core/aqo/conversations'
import { getAqoUserId } from '../../core/aqo/useAqoStatus'
import { createNewest } from '../../core/createNewest'
import { createStore } from '../../core/store'
import { unlessSame } from '../../core/unlessSame'
import { draftId } from '../composer/groupDrafts'
import { createDownloads } from './downloads'
import { fileLimits, type ImLimits } from './fileLimits'
import { createGroupDetails } from './groupDetails'
import { fetchLimits, inviteConfirm, inviteSend, recallMessage } from './imTools'
import { keepFresh } from './keepFresh'
import { createMessageList } from './messageList'
import { createOutbox } from './outbox'
import { createPreviews } from './previews'

interface State {
  conversations: readonly ColabConversation[]
  activeId: string
  /** Who is signed in, or was last; empty until that is known. */
  user: string
  /** The user as the platform names the senders of messages. */
  me: string
  limits: ImLimits
  /** The first list of conversations is on its way. */
  loading: boolean
  /** What has gone wrong last, until a load works again. */
  error: unknown
}

const pollMs = 5000

/** The team chat of a window. It goes on sending and saving files when its screen is left. */
export function createColab() {
  const store = createStore<State>({
    conversations: [],
    activeId: '',
    user: '',
    me: '',
    limits: fileLimits.parse({}),
    loading: false,
    error: undefined,
  })
  /** The open group may be one of the last user's alone. */
  let isForNewUser = false
  /** Each sign-in and sign-out outdates what was asked for before. */
  const startSession = createNewest()
  let isCurrentSession = startSession()
  const messages = createMessageList()
  const details = createGroupDetails()
  const previews = createPreviews()
  const downloads = createDownloads(() => store.get().limits.getChunkBytes, report)
  const outbox = createOutbox({
    getLimits: () => store.get().limits,
    getUser: getAqoUserId,
    onArrived: showArrived,
  })
  const draftOf = (conversation: string) => draftId(store.get().user, conversation)

  /** That nobody is signed in is told elsewhere. */
  function report(error: unknown) {
    const isSignedOut = error instanceof AqoToolError && error.code === 'not_logged_in'
    store.set({ error: isSignedOut ? undefined : error })
  }

  function setActiveId(activeId: string) {
    if (activeId === store.get().activeId) return
    details.open(activeId)
    store.set({ activeId, error: undefined })
    messages.open(activeId)
  }

  async function loadConversations() {
    const isCurrent = isCurrentSession
    const { me, conversations } = await syncConversations()
    if (!isCurrent()) return
    const before = store.get()
    store.set({
      me: me || before.me,
      conversations: unlessSame(before.conversations, conversations),
      error: undefined,
    })
    const { activeId } = store.get()
    const isStrange = isForNewUser && !conversations.some(({ id }) => id === activeId)
    isForNewUser = false
    if (!activeId || isStrange) setActiveId(conversations[0]?.id ?? '')
  }

  async function loadMessages() {
    const known = new Set(messages.get().messages)
    await messages.loadNewest()
    store.set({ error: undefined })
    outbox.clearNetworkFailure(store.get().activeId)
    const hasNewFile = messages
      .get()
      .messages.some((message) => message.kind === 'file' && !known.has(message))
    if (hasNewFile) details.loadFiles(store.get().activeId).catch(() => {})
  }

  /** What one user has read is not for the next one. */
  function forgetContent() {
    isCurrentSession = startSession()
    messages.open(store.get().activeId)
    previews.clear()
    store.set({ conversations: [] })
  }

  async function showArrived(conversation: string) {
    if (conversation !== store.get().activeId) return
    loadConversations().catch(() => {})
    await loadMessages().catch(() => {})
  }

  return {
    ...store,
    messages,
    details,
    previews,
    downloads,
    outbox,
    draftOf,
    setActiveId,

    /** Keeps the user's list of conversations fresh until the answered function is called. */
    followConversations(user: string): () => void {
      const { user: lastUser } = store.get()
      if (lastUser && user && user !== lastUser) {
        forgetContent()
        outbox.set({ failures: {} })
        store.set({ me: '', error: undefined })
        isForNewUser = true
      }
      store.set({ user: user || lastUser, loading: true })
      fetchLimits().then(
        (limits) => store.set({ limits }),
        () => {},
      )
      return keepFresh(loadConversations, {
        pauseMs: pollMs,
        onFailure: report,
        onReady: () => store.set({ loading: false }),
      })
    },

    /** Likewise the messages of the open one, and who is in it. */
    followGroup(conversation: string): () => void {
      messages.set({ messagesLoading: messages.get().messages.length === 0 })
      const stopMessages = keepFresh(loadMessages, {
        pauseMs: pollMs,
        onFailure: report,
        onReady: () => messages.set({ messagesLoading: false }),
      })
      const stopMembers = details.followGroup(conversation)
      const onVisible = () => void messages.tellRead()
      document.addEventListener('visibilitychange', onVisible)
      return () => {
        stopMessages()
        stopMembers()
        document.removeEventListener('visibilitychange', onVisible)
      }
    },

    /** Sends what waits in a group's composer. */
    send: (conversation: string) => void outbox.send(conversation, draftOf(conversation)),

    /** The open group and the drafts stay, for a user who comes back. */
    signOut() {
      forgetContent()
      details.clear()
      store.set({ loading: false })
    },

    loadEarlier: () =>
      messages.loadEarlier().catch((error) => {
        report(error)
        return false
      }),

    inviteSend: (phone: string, captcha: string) =>
      inviteSend(store.get().activeId, phone, captcha),

    async inviteConfirm(phone: string, code: string) {
      const conversation = store.get().activeId
      const answer = await inviteConfirm(conversation, phone, code)
      if (answer.ok) details.loadMembers(conversation).catch(() => {})
      return answer
    },

    async recallMessage(seq: number): Promise<void> {
      await recallMessage(store.get().activeId, seq)
      await loadMessages().catch(() => {})
    },
  }
}

export const colab = createColab()
