import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { KestroVoice } from '../../../../bridge/settings'
import { type ChatMessage, ChatState, getMessageTextAndImages } from '../../../core/chat/messages'
import { enqueueSpeech, speakText, stopSpeechPlayback } from '../../voice/speech'
import { tellIfSpeechFails } from '../../voice/tellIfSpeechFails'
import { chatInputMessages as texts } from '../messages'

/** Reads the last reply aloud: when asked to, and each new one if the user wants that. */
export function useReadAloud(
  settings: KestroVoice | undefined,
  messages: readonly ChatMessage[],
  chatState: ChatState,
  isVisible: boolean,
) {
  const { formatMessage } = useIntl()
  /** How many texts are being read or wait for it. */
  const [readings, setReadings] = useState(0)
  const isReading = readings > 0
  const lastRead = useRef<string>(undefined)
  const hasWorked = useRef(false)
  const visible = messages.filter(({ metadata }) => metadata.userVisible)
  const reply = visible.findLast(({ role }) => role === 'assistant')
  const text = reply ? getMessageTextAndImages(reply).textContent.trim() : ''

  async function read(speak = speakText) {
    setReadings((count) => count + 1)
    await tellIfSpeechFails(speak(text), formatMessage(texts.readAloudFailed))
    setReadings((count) => count - 1)
  }

  const isShown = settings?.ttsEnabled === true
  // In a voice call the chat itself reads its replies, while they arrive.
  const isAutomatic = isShown && settings.ttsAutoSpeak && !settings.voiceCallMode
  const newest = reply === visible.at(-1) ? reply?.id : undefined
  const onRest = useEffectEvent((id: string) => {
    const isNews = hasWorked.current
    hasWorked.current = false
    if (!isAutomatic || id === lastRead.current || !(isNews || isVisible)) return
    lastRead.current = id
    // A chat that the user opens is heard at once; a reply that comes in waits for its turn.
    if (text) void read(isNews ? enqueueSpeech : speakText)
  })
  useEffect(() => {
    if (chatState === ChatState.Idle) {
      if (newest) onRest(newest)
    } else if (chatState !== ChatState.LoadingConversation) hasWorked.current = true
  }, [isAutomatic, chatState, newest, isVisible])

  return {
    isShown,
    isReading,
    hasText: text !== '',
    toggle() {
      if (isReading) stopSpeechPlayback()
      else if (text) void read()
    },
  }
}
