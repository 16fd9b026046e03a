import { useEffect } from 'react'
import { type ChatMessage, ChatState, getMessageTextAndImages } from '../../core/chat/chatMessage'
import { withoutBegunComment } from '../../core/chat/decisionComments'
import type { SessionSnapshot } from '../../core/chat/snapshot'
import { isMicrophoneOn } from '../../core/chat/spokenSession'
import { chatStoreReader, subscribeSession } from '../../core/chat/store'
import { isTurnRunning } from '../../core/chat/turnStatus'
import { useSetting } from '../../core/settings/useSetting'
import { enqueueSpeech } from './speechQueue'
import { extractSpeakableSentences } from './splitSpeechText'
import { removeUnspoken } from './toSpokenText'

const isReply = ({ role, metadata }: ChatMessage) => role === 'assistant' && metadata.userVisible

const readText = (message: ChatMessage) =>
  removeUnspoken(withoutBegunComment(getMessageTextAndImages(message).textContent))

/**
 * Returns a function that takes each new state of a session and queues the sentences that have been
 * completed since.
 */
function createReplySpeaker(signal: AbortSignal) {
  /** The reply that is being read, and the length of its text that is already queued. */
  let current: { id: string; length: number } | undefined
  /** Replies that are over. Editing a message can make one of them the last reply again. */
  const finished = new Set<string | undefined>()
  /**
   * State of the current turn. When the user stops the speech or speaks themselves, the turn's
   * remaining text stays silent.
   */
  let turn = { isSilenced: false }

  async function speak(sentence: string) {
    const own = turn
    own.isSilenced ||= isMicrophoneOn()
    if (own.isSilenced || !sentence.trim()) return
    const { ok, cancelled, error } = await enqueueSpeech(sentence.trim(), signal)
    if (cancelled) own.isSilenced = true
    else if (!ok) console.warn('[speech-queue] sentence failed', error)
  }

  /** Skips the replies that were there before, except one that the agent is still writing. */
  function skipOldReplies(
    messages: readonly ChatMessage[],
    last: ChatMessage | undefined,
    hasEnded: boolean,
  ) {
    for (const message of messages) if (message !== last) finished.add(message.id)
    return { id: last?.id ?? '', length: hasEnded && last ? readText(last).length : 0 }
  }

  /** Queues the rest of the previous reply, which is complete once the next one begins. */
  function finish(
    { id, length }: { id: string; length: number },
    messages: readonly ChatMessage[],
  ) {
    const reply = messages.find((message) => message.id === id)
    if (reply) void speak(readText(reply).slice(length))
    finished.add(id)
  }

  /** Queues the complete sentences of a text. Returns the length of the queued part. */
  function speakSentences(text: string, hasEnded: boolean): number {
    const { sentences, consumed } = extractSpeakableSentences(text)
    for (const sentence of sentences) void speak(sentence)
    if (!hasEnded) return consumed
    void speak(text.slice(consumed))
    return text.length
  }

  return (snapshot: SessionSnapshot) => {
    const { messages, chatState } = snapshot
    if (chatState === ChatState.LoadingConversation) return
    const hasEnded = !isTurnRunning(snapshot)
    const reply = messages.findLast(isReply)
    current ??= skipOldReplies(messages, reply, hasEnded)
    if (reply?.id && !finished.has(reply.id)) {
      if (reply.id !== current.id) {
        finish(current, messages)
        current = { id: reply.id, length: 0 }
      }
      current.length += speakSentences(readText(reply).slice(current.length), hasEnded)
    }
    if (hasEnded) turn = { isSilenced: false }
  }
}

/** In voice-call mode, reads the replies of a session aloud while they arrive. */
export function useAutoSpeak(sessionId: string): void {
  const voice = useSetting('kestroVoice')
  const isOn = voice?.voiceCallMode === true && voice.ttsEnabled !== false

  useEffect(() => {
    if (!isOn) return
    const end = new AbortController()
    const speak = createReplySpeaker(end.signal)
    const follow = () => {
      const snapshot = chatStoreReader.getSnapshot(sessionId)
      if (snapshot) speak(snapshot)
    }
    follow()
    const stop = subscribeSession(sessionId, follow)
    return () => {
      stop()
      end.abort()
    }
  }, [sessionId, isOn])
}
