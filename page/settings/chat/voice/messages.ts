/*
 * Holds the texts of the voice settings as react-intl message descriptors, with the English
 * wording as the default. Components pass a descriptor to formatMessage, which looks up its id in
 * the current locale and falls back to defaultMessage when there is no translation. VoiceMenu
 * takes its label, button texts and fallback error from here, and useVoiceChecks takes its
 * fallback error. None of the texts has a placeholder, so they can be formatted without values.
 */
import { defineMessages } from 'react-intl'

/**
 * The last part of an id repeats the property name. Translations are found by id, so an id that is
 * changed here alone loses its translation and the English text appears instead. defineMessages
 * returns its argument as it is at runtime; it serves the types and the tools that extract
 * messages, which need literal ids and texts rather than computed ones. Two callers share
 * loadFailed: VoiceMenu shows it when loading fails without an error text, and useVoiceChecks when
 * a check does, so its wording has to suit both.
 */
export const kestroVoiceMessages = defineMessages({
  advanced: { id: 'kestroVoice.advanced', defaultMessage: 'Advanced settings' },
  asrAutoSend: {
    id: 'kestroVoice.asrAutoSend',
    defaultMessage: 'Send automatically when dictation stops',
  },
  asrEnabled: { id: 'kestroVoice.asrEnabled', defaultMessage: 'Enable real-time dictation' },
  asrToken: { id: 'kestroVoice.asrToken', defaultMessage: 'ASR token (optional)' },
  asrUrl: { id: 'kestroVoice.asrUrl', defaultMessage: 'ASR endpoint' },
  autoPlaceholder: {
    id: 'kestroVoice.autoPlaceholder',
    defaultMessage: 'Leave empty for automatic (built-in voice service)',
  },
  customEndpoint: {
    id: 'kestroVoice.customEndpoint',
    defaultMessage: 'Custom endpoint (optional)',
  },
  defaultVoice: { id: 'kestroVoice.defaultVoice', defaultMessage: 'Service default' },
  description: {
    id: 'kestroVoice.description',
    defaultMessage:
      'Dictation and reply playback through the Kestro voice services. Sign in to your AQO account and it just works — no endpoint configuration needed.',
  },
  gatewayPassword: { id: 'kestroVoice.gatewayPassword', defaultMessage: 'Password' },
  gatewayTitle: { id: 'kestroVoice.gatewayTitle', defaultMessage: 'Gateway login (optional)' },
  gatewayUrl: { id: 'kestroVoice.gatewayUrl', defaultMessage: 'Login endpoint' },
  gatewayUser: { id: 'kestroVoice.gatewayUser', defaultMessage: 'Username' },
  loadFailed: { id: 'kestroVoice.loadFailed', defaultMessage: 'Could not load voices' },
  loadVoices: { id: 'kestroVoice.loadVoices', defaultMessage: 'Load voices' },
  loadingVoices: { id: 'kestroVoice.loadingVoices', defaultMessage: 'Loading…' },
  resetAuto: { id: 'kestroVoice.resetAuto', defaultMessage: 'Restore automatic' },
  statusAuto: {
    id: 'kestroVoice.statusAuto',
    defaultMessage: 'Built-in voice service (enabled automatically by your AQO account)',
  },
  statusCustom: {
    id: 'kestroVoice.statusCustom',
    defaultMessage: 'Custom endpoint in use; empty fields fall back to the built-in service',
  },
  statusOff: {
    id: 'kestroVoice.statusOff',
    defaultMessage:
      'Not enabled yet: sign in to your AQO account to use the built-in service, or fill in a custom endpoint below.',
  },
  testAsr: { id: 'kestroVoice.testAsr', defaultMessage: 'Test ASR' },
  testOk: { id: 'kestroVoice.testOk', defaultMessage: 'Connection OK' },
  testTts: { id: 'kestroVoice.testTts', defaultMessage: 'Test TTS' },
  testing: { id: 'kestroVoice.testing', defaultMessage: 'Testing…' },
  title: { id: 'kestroVoice.title', defaultMessage: 'Kestro voice (ASR / TTS)' },
  ttsAutoSpeak: { id: 'kestroVoice.ttsAutoSpeak', defaultMessage: 'Read replies aloud' },
  ttsBaseUrl: { id: 'kestroVoice.ttsBaseUrl', defaultMessage: 'TTS endpoint' },
  ttsEnabled: { id: 'kestroVoice.ttsEnabled', defaultMessage: 'Enable speech synthesis' },
  ttsMode: { id: 'kestroVoice.ttsMode', defaultMessage: 'TTS API' },
  ttsModeGateway: {
    id: 'kestroVoice.ttsModeGateway',
    defaultMessage: 'Qem Studio gateway (/api/ai/tts)',
  },
  ttsModePyra: { id: 'kestroVoice.ttsModePyra', defaultMessage: 'PyraTTS (/v1/tts)' },
  ttsSpeed: { id: 'kestroVoice.ttsSpeed', defaultMessage: 'Speed' },
  ttsTrim: { id: 'kestroVoice.ttsTrim', defaultMessage: 'Trim leading silence (ms)' },
  ttsVoice: { id: 'kestroVoice.ttsVoice', defaultMessage: 'Voice' },
  voiceCallMode: { id: 'kestroVoice.voiceCallMode', defaultMessage: 'Voice call mode' },
  voiceCallModeDescription: {
    id: 'kestroVoice.voiceCallModeDescription',
    defaultMessage:
      'Half-duplex voice loop: stop talking to send, replies are spoken sentence by sentence, speaking again interrupts playback.',
  },
})
