import { useEffect } from 'react'
import { type ChatMessage, ChatState, getMessageTextAndImages } from '../../core/chat/messages'
import type { SessionSnapshot } from '../../core/chat/snapshot'
import { chatStoreReader, subscribeSession } from '../../core/chat/store'
import { useSetting } from '../../core/useSetting'
import { clearSpeechQueue, enqueueSpeech } from './speechQueue'
import { extractSpeakableSentences } from './speechText'

/** Hands each sentence of the newest reply to the speech queue once, as soon as it is complete. */
function createReplySpeaker() {
  let spoken = { id: '', length: 0 }
  const readNews = (message: ChatMessage) =>
    getMessageTextAndImages(message).textContent.slice(spoken.length)

  return ({ messages, chatState }: SessionSnapshot) => {
    // What a session loads was said long ago; only its last reply counts, once all of it is there.
    if (chatState === ChatState.LoadingConversation) return
    const isReply = ({ role, metadata }: ChatMessage) =>
      role === 'assistant' && metadata.userVisible
    const reply = messages.findLast(isReply)
    if (!reply?.id) return
    if (reply.id !== spoken.id) {
      const previous = messages.find(({ id }) => id === spoken.id)
      if (previous) enqueueSpeech(readNews(previous))
      spoken = { id: reply.id, length: 0 }
    }
    const news = readNews(reply)
    const { sentences, consumed } = extractSpeakableSentences(news)
    for (const sentence of sentences) enqueueSpeech(sentence)
    spoken.length += consumed
    const rest = news.slice(consumed)
    if (chatState !== ChatState.Idle || !rest.trim()) return
    enqueueSpeech(rest)
    spoken.length += rest.length
  }
}

/** In voice-call mode, reads the replies of a session aloud while they arrive. */
export function useAutoSpeak(sessionId: string): void {
  const voice = useSetting('kestroVoice')
  const isOn = voice?.voiceCallMode === true && voice.ttsEnabled !== false

  useEffect(() => {
    if (!isOn) return
    const speak = createReplySpeaker()
    const follow = () => {
      const snapshot = chatStoreReader.getSnapshot(sessionId)
      if (snapshot) speak(snapshot)
    }
    follow()
    const stop = subscribeSession(sessionId, follow)
    return () => {
      stop()
      clearSpeechQueue()
    }
  }, [sessionId, isOn])
}
