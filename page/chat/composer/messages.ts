import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const chatInputMessages = {
  ...defineMessages({
    addAttachment: { id: 'chatInput.addAttachment', defaultMessage: 'Add attachment' },
    attachFile: { id: 'chatInput.attachFile', defaultMessage: 'Attach file' },
    attachLocal: { id: 'chatInput.attachLocal', defaultMessage: 'Upload a file' },
    attachScreenshot: { id: 'chatInput.attachScreenshot', defaultMessage: 'Take a screenshot' },
    contextWindow: { id: 'chatInput.contextWindow', defaultMessage: 'Context window' },
    diagnosticsBundle: {
      id: 'chatInput.diagnosticsBundle',
      defaultMessage: 'Generate diagnostics bundle',
    },
    dictationError: { id: 'chatInput.dictationError', defaultMessage: 'Dictation Error' },
    dictationNotConfigured: {
      id: 'chatInput.dictationNotConfigured',
      defaultMessage: 'Dictation not configured (Settings)',
    },
    failedToReadImage: {
      id: 'chatInput.failedToReadImage',
      defaultMessage: 'Failed to read image file',
    },
    filePathUnavailable: {
      id: 'chatInput.filePathUnavailable',
      defaultMessage: 'Could not read the local path of this file',
    },
    processingDroppedFiles: {
      id: 'chatInput.processingDroppedFiles',
      defaultMessage: 'Processing dropped files...',
    },
    readAloud: { id: 'chatInput.readAloud', defaultMessage: 'Read the last reply aloud' },
    readAloudEmpty: { id: 'chatInput.readAloudEmpty', defaultMessage: 'Nothing to read aloud yet' },
    readAloudFailed: { id: 'chatInput.readAloudFailed', defaultMessage: 'Speech playback failed' },
    readAloudStop: { id: 'chatInput.readAloudStop', defaultMessage: 'Stop reading' },
    recording: { id: 'chatInput.recording', defaultMessage: 'Recording...' },
    removeFile: { id: 'chatInput.removeFile', defaultMessage: 'Remove file' },
    removeImage: { id: 'chatInput.removeImage', defaultMessage: 'Remove image' },
    restartingSession: {
      id: 'chatInput.restartingSession',
      defaultMessage: 'Restarting session...',
    },
    screenshotFailed: {
      id: 'chatInput.screenshotFailed',
      defaultMessage: 'Could not capture the screen. Please try again.',
    },
    screenshotPermission: {
      id: 'chatInput.screenshotPermission',
      defaultMessage:
        'Screen Recording permission has gone stale after this update. In System Settings → Privacy & Security → Screen Recording, turn qem off and back on (or remove it with − and add it again), then restart qem.',
    },
    screenshotTitle: { id: 'chatInput.screenshotTitle', defaultMessage: 'Screenshot' },
    screenshotWayland: {
      id: 'chatInput.screenshotWayland',
      defaultMessage:
        'Screen capture on Wayland needs the system screen-sharing permission (xdg-desktop-portal). Allow the request when it appears, or check screen sharing for qem in your system settings.',
    },
    send: { id: 'chatInput.send', defaultMessage: 'Send' },
    stop: { id: 'chatInput.stop', defaultMessage: 'Stop' },
    transcribing: { id: 'chatInput.transcribing', defaultMessage: 'Transcribing...' },
    typeMessage: { id: 'chatInput.typeMessage', defaultMessage: 'Type a message to send' },
    unknownType: { id: 'chatInput.unknownType', defaultMessage: 'Unknown type' },
    voiceDictation: { id: 'chatInput.voiceDictation', defaultMessage: 'Voice dictation' },
    voiceDictationSendHint: {
      id: 'chatInput.voiceDictationSendHint',
      defaultMessage: 'Say "submit" to send',
    },
    waitingForCancellation: {
      id: 'chatInput.waitingForCancellation',
      defaultMessage: 'Waiting for cancellation to finish',
    },
    waitingForImages: {
      id: 'chatInput.waitingForImages',
      defaultMessage: 'Waiting for images to save...',
    },
  }),
  navigationShortcut: defineMessage<{ prefix: MessageValue }>({
    id: 'chatInput.navigationShortcut',
    defaultMessage: '{prefix}↑/{prefix}↓ to navigate messages',
  }),
}

export const composerFrameMessages = defineMessages({
  aiDisclaimer: {
    id: 'chat.aiDisclaimer',
    defaultMessage: 'AI-generated content, for reference only',
  },
})
