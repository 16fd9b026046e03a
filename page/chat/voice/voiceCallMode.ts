import { useEffect } from 'react'
import { type ChatMessage, ChatState, getMessageTextAndImages } from '../../core/chat/chatMessage'
import { withoutBegunComment } from '../../core/chat/decisionComments'
import type { SessionSnapshot } from '../../core/chat/snapshot'
import { chatStoreReader, subscribeSession } from '../../core/chat/store'
import { isTurnRunning } from '../../core/chat/turnStatus'
import { useSetting } from '../../core/settings/useSetting'
import { enqueueSpeech } from './speechQueue'
import { extractSpeakableSentences } from './splitSpeechText'

const isReply = ({ role, metadata }: ChatMessage) => role === 'assistant' && metadata.userVisible

const readText = (message: ChatMessage) =>
  withoutBegunComment(getMessageTextAndImages(message).textContent)

/**
 * Returns a function that takes each new state of a session and queues the sentences that have been
 * completed since.
 */
function createReplySpeaker(signal: AbortSignal) {
  let spoken: { id: string; length: number } | undefined
  /** Replies that are over. Editing a message can make one of them the last reply again. */
  const finished = new Set<string | undefined>()
  /**
   * State of the current turn. When the user stops the speech, the turn's remaining text stays
   * silent.
   */
  let turn = { isSilenced: false }

  async function speak(sentence: string) {
    const own = turn
    if (own.isSilenced || !sentence.trim()) return
    const { ok, cancelled, error } = await enqueueSpeech(sentence.trim(), signal)
    if (cancelled) own.isSilenced = true
    else if (!ok) console.warn('[speech-queue] sentence failed', error)
  }

  return (snapshot: SessionSnapshot) => {
    const { messages, chatState } = snapshot
    if (chatState === ChatState.LoadingConversation) return
    const isResting = !isTurnRunning(snapshot)
    const reply = messages.findLast(isReply)
    if (!spoken) {
      for (const message of messages) if (message !== reply) finished.add(message.id)
      // Text that was complete before counts as spoken.
      const length = isResting && reply ? readText(reply).length : 0
      spoken = { id: reply?.id ?? '', length }
    }
    if (reply?.id && !finished.has(reply.id)) {
      if (reply.id !== spoken.id) {
        const { id: previousId, length } = spoken
        const previous = messages.find(({ id }) => id === previousId)
        if (previous) void speak(readText(previous).slice(length))
        finished.add(previousId)
        spoken = { id: reply.id, length: 0 }
      }
      const news = readText(reply).slice(spoken.length)
      const { sentences, consumed } = extractSpeakableSentences(news)
      for (const sentence of sentences) void speak(sentence)
      if (isResting) void speak(news.slice(consumed))
      spoken.length += isResting ? news.length : consumed
    }
    if (isResting) turn = { isSilenced: false }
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
