import { useIntl } from 'react-intl'
import { LiveVoiceButtons } from '../../voice/live/LiveVoiceButtons'
import { isLiveVoiceActive, type LiveVoiceControls } from '../../voice/live/liveVoiceTypes'
import { chatInputMessages as messages } from '../messages'
import { DictationButton } from './DictationButton'
import { ReadAloudButton } from './ReadAloudButton'
import type { ComposerVoice } from './useComposerVoice'

interface Props {
  voice: ComposerVoice
  liveVoice?: LiveVoiceControls
  /** Whether no draft or attachments wait to be sent. */
  isComposerEmpty: boolean
}

/** Buttons for live voice, reading aloud and dictation. */
export function VoiceButtons({ voice, liveVoice, isComposerEmpty }: Props) {
  const { formatMessage } = useIntl()
  const { dictation, readAloud } = voice
  const isDictating = dictation.isStarting || dictation.isRecording || dictation.isTranscribing
  const { isReading, hasText } = readAloud
  const idleLabel = hasText ? messages.readAloud : messages.readAloudEmpty
  return (
    <>
      {liveVoice && (
        <LiveVoiceButtons
          {...liveVoice}
          composerEmpty={isComposerEmpty && !isDictating}
          onStart={() => liveVoice.start()}
          onStop={liveVoice.stop}
          onToggleMute={liveVoice.toggleMute}
        />
      )}
      {readAloud.isShown && (
        <ReadAloudButton
          label={formatMessage(isReading ? messages.readAloudStop : idleLabel)}
          enabled={hasText}
          isReading={isReading}
          onClick={readAloud.toggle}
        />
      )}
      {dictation.isShown && (
        <DictationButton
          dictation={dictation}
          isInConversation={
            !!liveVoice && (liveVoice.activeInAnotherSession || isLiveVoiceActive(liveVoice.phase))
          }
        />
      )}
    </>
  )
}
