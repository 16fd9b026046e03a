import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { KestroVoice } from '../../../../bridge/settings'
import { type ChatMessage, ChatState, getMessageTextAndImages } from '../../../core/chat/messages'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { chatInputMessages as texts } from '../../composer/messages'
import { speakText, stopSpeechPlayback } from '../speech'

/** Reads the last reply aloud: when asked to, and each new one if the user wants that. */
export function useReadAloud(
  settings: KestroVoice | undefined,
  messages: readonly ChatMessage[],
  chatState: ChatState,
) {
  const { formatMessage } = useIntl()
  const [isReading, setReading] = useState(false)
  const lastRead = useRef<string>(undefined)
  const visible = messages.filter(({ metadata }) => metadata.userVisible)
  const reply = visible.findLast(({ role }) => role === 'assistant')
  const text = reply ? getMessageTextAndImages(reply).textContent.trim() : ''

  async function read() {
    setReading(true)
    const { ok, cancelled, error } = await speakText(text)
    setReading(false)
    if (!ok && !cancelled)
      showErrorToast({ title: formatMessage(texts.readAloudFailed), msg: error })
  }

  const isShown = settings?.ttsEnabled === true
  // In a voice call the chat itself reads its replies, while they arrive.
  const isAutomatic = isShown && settings.ttsAutoSpeak && !settings.voiceCallMode
  const newest = reply === visible.at(-1) ? reply?.id : undefined
  const readOnce = useEffectEvent((id: string) => {
    if (id === lastRead.current) return
    lastRead.current = id
    if (text) void read()
  })
  useEffect(() => {
    if (isAutomatic && chatState === ChatState.Idle && newest) readOnce(newest)
  }, [isAutomatic, chatState, newest])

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
