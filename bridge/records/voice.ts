export interface VoiceSegment {
  audioBase64: string
  mimeType?: string
  fileName?: string
}

type VoiceFailure = { success: false; error: string }

export type VoiceTranscript = { success: true; text: string } | VoiceFailure

export type VoiceSpeech = { success: true; audioBase64: string; mimeType: string } | VoiceFailure

export type VoiceList =
  { success: true; voices: { voiceId: string; name: string }[] } | VoiceFailure
