import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { KestroVoice } from '../../../../bridge/settings'
import {
  type ChatMessage,
  ChatState,
  getMessageTextAndImages,
} from '../../../core/chat/chatMessage'
import { isMicrophoneOn } from '../../../core/chat/spokenSession'
import { reportSpeechError } from '../../voice/reportSpeechError'
import { enqueueSpeech, speakText, stopSpeechPlayback } from '../../voice/speechQueue'
import { chatInputMessages as texts } from '../messages'

/** Reads the last reply aloud on request, and each new reply if the settings say so. */
export function useReadAloud(
  settings: KestroVoice | undefined,
  messages: readonly ChatMessage[],
  chatState: ChatState,
  isVisible: boolean,
) {
  const { formatMessage } = useIntl()
  /** Number of texts that are being read or wait in the queue. */
  const [readings, setReadings] = useState(0)
  const isReading = readings > 0
  const lastRead = useRef<string>(undefined)
  const hasWorked = useRef(false)
  const visible = messages.filter(({ metadata }) => metadata.userVisible)
  const reply = visible.findLast(({ role }) => role === 'assistant')
  const text = reply ? getMessageTextAndImages(reply).textContent.trim() : ''

  async function read(speak = speakText) {
    setReadings((count) => count + 1)
    await reportSpeechError(speak(text), formatMessage(texts.readAloudFailed))
    setReadings((count) => count - 1)
  }

  const isShown = settings?.ttsEnabled === true
  // In voice call mode the chat itself reads replies while they stream in.
  const isAutomatic = isShown && settings.ttsAutoSpeak && !settings.voiceCallMode
  const newest = reply === visible.at(-1) ? reply?.id : undefined
  const onRest = useEffectEvent((id: string) => {
    const isNewReply = hasWorked.current
    hasWorked.current = false
    if (!isAutomatic || id === lastRead.current || !(isNewReply || isVisible)) return
    lastRead.current = id
    // Opening a chat interrupts other speech; a new reply waits in the queue.
    if (text && !isMicrophoneOn()) void read(isNewReply ? enqueueSpeech : speakText)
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
