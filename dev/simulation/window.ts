import { autoResume } from '../../page/chat/background/cutOffTurns/autoResume'
import { backgroundJobWake } from '../../page/chat/background/jobs/reportFinishedJobs'
import { continuationEngine } from '../../page/chat/background/unansweredTurns/continuationEngine'
import { followStops } from '../../page/chat/background/unasked/stoppedSessions'
import { getDraft, setDraft } from '../../page/chat/composer/drafts'
import { reclaimFirstMessages } from '../../page/chat/home/reclaimFirstMessages'
import { refreshSession } from '../../page/chat/session/refreshSession'
import { restoreClosedChats } from '../../page/chat/session/useClosedChats'
import { editMessage } from '../../page/chat/turn/rewriteMessage'
import { answerPermissionRequest } from '../../page/core/agentRequests/permissions'
import { AppEvents, onAppEvent } from '../../page/core/appEvents'
import {
  createUserMessage,
  getPlainText,
  getToolConfirmation,
} from '../../page/core/chat/chatMessage'
import { keepFailures } from '../../page/core/chat/keptFailures'
import { spokenSession } from '../../page/core/chat/spokenSession'
import { chatStoreGlobal, chatStoreReader } from '../../page/core/chat/store'
import { getTurnStatus } from '../../page/core/chat/turnStatus'
import { chatQueueStore } from '../../page/core/queue/chatQueueStore'
import { chatQueueKey } from '../../page/core/queue/queueState'
import { createQueueCommands } from '../../page/core/sending/queueCommands'
import { resendMessage, sendMessage } from '../../page/core/sending/sendMessage'
import { readSituation, waitsForUser } from '../../page/core/sending/situation'
import { workOffQueues } from '../../page/core/sending/workOffQueues'
import { createSession } from '../../page/core/session/createSession'
import { keepLoaded } from '../../page/core/session/keepLoaded'
import { sessionApi } from '../../page/core/session/sessionApi'
import { openChat } from '../../page/core/session/startChat'
import { followTurnClaims } from '../../page/core/session/turnClaims'

// A chat window without its user interface: the application's own code that queues, sends and
// recovers messages. Each simulated window runs it from the start.

/** State of a chat when a turn begins there. */
export interface TurnStart {
  chat: string
  prompt: string
  failure: string | undefined
  resume: string
  isSpoken: boolean
  isQueueEdited: boolean
  draft: string
  /** Texts of the queued messages that may go out by themselves. */
  waiting: string[]
}

declare global {
  /** Called for each turn that begins in the window. */
  var tellTurn: (start: TurnStart) => void
}

const open = new Set<string>()
const failures = new Map<string, string | undefined>()
const attempts = new Map<string, string | null>()
/** Chats in which an edit has yet to begin. Its first attempt only cuts the conversation. */
const rewriting = new Set<string>()

// Subscribes before the application's code, which changes the reported state when a turn begins.
chatStoreGlobal.subscribeAll((chat, { messages, activePromptAttemptId, submitError }) => {
  const isNew = activePromptAttemptId && activePromptAttemptId !== attempts.get(chat)
  attempts.set(chat, activePromptAttemptId)
  if (isNew && !rewriting.delete(chat))
    tellTurn({
      chat,
      prompt: getPlainText(messages.at(-1) ?? createUserMessage('', [])),
      failure: failures.get(chat),
      resume: autoResume.getState(chat).phase,
      isSpoken: spokenSession.get().sessionId === chat,
      isQueueEdited: chatQueueStore.getSnapshot(chat).editedId !== null,
      draft: getDraft(chat),
      waiting: chatQueueStore
        .getSnapshot(chat)
        .messages.flatMap(({ content, isHeldBack }) => (isHeldBack ? [] : content)),
    })
  failures.set(chat, submitError)
})

followTurnClaims()
workOffQueues()
keepFailures()
followStops()
autoResume.start()
continuationEngine.start()
backgroundJobWake.start()
restoreClosedChats((chat) => !open.has(chat))

function show(chat: string) {
  if (!open.has(chat)) keepLoaded(chat)
  open.add(chat)
  refreshSession(chat)
}
onAppEvent(AppEvents.ADD_ACTIVE_SESSION, ({ sessionId }) => show(sessionId))

const snapshotOf = (chat: string) => chatStoreReader.getSnapshot(chat)

export const simulatedWindow = {
  openChat: show,
  openHome: reclaimFirstMessages,
  /** Sends the first message of a new chat from the home screen. Fails if there can't be a chat. */
  startChat: (text: string) =>
    openChat(() => createSession('/work'), { initialMessage: { msg: text, images: [] } }),
  /** Texts that wait on the home screen. */
  inspectHome: () =>
    chatQueueStore.getSnapshot(chatQueueKey(null)).messages.map(({ content }) => content),

  type: setDraft,
  /** Sends the draft, like Enter in the composer. Returns whether it was sent at once. */
  send(chat: string): boolean {
    const text = getDraft(chat)
    setDraft(chat, '')
    return sendMessage(chat, { msg: text, images: [] }, text)
  },
  stop(chat: string) {
    autoResume.noteUserStop(chat)
    sessionApi.stop(chat)
  },
  /** Answers all permission requests of the chat with "allow once". */
  allow(chat: string) {
    for (const message of snapshotOf(chat)?.messages ?? []) {
      const question = getToolConfirmation(message)
      if (question) answerPermissionRequest(chat, question.id, question.generation, 'allow_once')
    }
  },
  speak: (sessionId?: string) => spokenSession.set({ sessionId }),
  queueOf: createQueueCommands,
  resend(chat: string, id: string, text: string) {
    resendMessage(chat, id, { msg: text, images: [] })
  },
  /** Replaces the text of a message and everything after it. */
  edit(chat: string, messageId: string, text: string): boolean {
    const isAnotherPending = rewriting.has(chat)
    rewriting.add(chat)
    const isTaken = editMessage(
      chat,
      { messageId, text, mode: 'edit', images: [] },
      { onFinish() {}, onError: () => rewriting.delete(chat) },
    )
    if (!isTaken && !isAnotherPending) rewriting.delete(chat)
    return isTaken
  },

  /** Returns the state of a chat as its screen would show it. */
  inspect(chat: string) {
    const snapshot = snapshotOf(chat)
    return {
      turn: getTurnStatus(snapshot),
      failure: snapshot?.submitError,
      draft: getDraft(chat),
      isSpoken: spokenSession.get().sessionId === chat,
      queue: chatQueueStore.getSnapshot(chat),
      isPaused: chatQueueStore.getSnapshot(chat).paused || waitsForUser(readSituation(chat)),
      prompts: (snapshot?.messages ?? []).flatMap((message) =>
        message.role === 'user' ? [{ id: message.id ?? '', text: getPlainText(message) }] : [],
      ),
    }
  },
}

export type SimulatedWindow = typeof simulatedWindow
