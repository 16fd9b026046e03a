import { AqoToolError } from '../../core/aqo/callAqoTool'
import { type ColabConversation, syncConversations } from '../../core/aqo/conversations'
import { createStore } from '../../core/store'
import { unlessSame } from '../../core/unlessSame'
import { settleDraft, takeDraft } from '../composer/groupDrafts'
import { createDownloads } from './downloads'
import { createGroupDetails } from './groupDetails'
import { fetchLimits, inviteConfirm, inviteSend, recallMessage } from './imTools'
import { keepFresh } from './keepFresh'
import { createMessageList } from './messageList'
import { createOutbox } from './outbox'
import { createPreviews } from './previews'
import { type ImLimits, replies } from './records'

interface State {
  conversations: readonly ColabConversation[]
  activeId: string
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
    me: '',
    limits: replies.limits.parse({}),
    loading: false,
    error: undefined,
  })
  const messages = createMessageList()
  const details = createGroupDetails()
  const previews = createPreviews()
  const downloads = createDownloads(() => store.get().limits.getChunkBytes, report)
  const outbox = createOutbox({
    getLimits: () => store.get().limits,
    onArrived: showArrived,
    onTried: settleDraft,
  })

  /** That nobody is signed in is told elsewhere. */
  function report(error: unknown) {
    const isSignedOut = error instanceof AqoToolError && error.code === 'not_logged_in'
    store.set({ error: isSignedOut ? undefined : error })
  }

  function setActiveId(activeId: string) {
    if (activeId === store.get().activeId) return
    store.set({ activeId, error: undefined })
    messages.open(activeId)
  }

  async function loadConversations() {
    const { me, conversations } = await syncConversations()
    const before = store.get()
    // What one user has read is not for the next one.
    if (me && before.me && me !== before.me) setActiveId('')
    store.set({
      me: me || before.me,
      conversations: unlessSame(before.conversations, conversations),
      error: undefined,
    })
    const [first] = conversations
    if (!store.get().activeId && first) setActiveId(first.id)
  }

  async function loadMessages() {
    const known = new Set(messages.get().messages)
    await messages.loadNewest()
    store.set({ error: undefined })
    const hasNewFile = messages
      .get()
      .messages.some((message) => message.kind === 'file' && !known.has(message))
    if (hasNewFile) details.loadFiles(store.get().activeId).catch(() => {})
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
    setActiveId,

    /** Keeps the list of conversations fresh until the answered function is called. */
    followConversations(): () => void {
      store.set({ loading: true })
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
    send(conversation: string) {
      if (outbox.get().sendingTo.includes(conversation)) return
      void outbox.sendAll(conversation, takeDraft(conversation))
    },

    signOut() {
      store.set({ conversations: [], loading: false })
      details.clear()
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
