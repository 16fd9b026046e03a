import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const colabComposerMessages = {
  ...defineMessages({
    attachFailed: { id: 'colab.attachFailed', defaultMessage: 'Attach a file' },
    attachTooltip: {
      id: 'colab.attachTooltip',
      defaultMessage:
        'Attach a file (max 10MB; the server keeps it 7 days, permanent once downloaded)',
    },
    cancelQuote: { id: 'colab.cancelQuote', defaultMessage: 'Cancel quote' },
    mentionEmpty: { id: 'colab.mentionEmpty', defaultMessage: 'No matching members' },
    mentionTitle: { id: 'colab.mentionTitle', defaultMessage: 'Mention a member' },
    placeholder: {
      id: 'colab.placeholder',
      defaultMessage: 'Message the project team… (Enter to send, Shift+Enter for a new line)',
    },
    removeAttachment: { id: 'colab.removeAttachment', defaultMessage: 'Remove attachment' },
    screenshot: { id: 'colab.screenshot', defaultMessage: 'Take a screenshot' },
    screenshotEncodeFailed: {
      id: 'colab.screenshotEncodeFailed',
      defaultMessage:
        'The screenshot was captured but could not be prepared as an attachment. Please try again.',
    },
    screenshotFailed: {
      id: 'colab.screenshotFailed',
      defaultMessage: 'Could not capture the screen. Please try again.',
    },
    screenshotPermission: {
      id: 'colab.screenshotPermission',
      defaultMessage:
        'Screen Recording permission has gone stale after this update. In System Settings → Privacy & Security → Screen Recording, turn qem off and back on (or remove it with − and add it again), then restart qem.',
    },
    screenshotWayland: {
      id: 'colab.screenshotWayland',
      defaultMessage:
        'Screen capture on Wayland needs the system screen-sharing permission (xdg-desktop-portal). Allow the request when it appears, or check screen sharing for qem in your system settings.',
    },
    send: { id: 'colab.send', defaultMessage: 'Send' },
    uploadDone: { id: 'colab.uploadDone', defaultMessage: 'Sent' },
    uploadLocal: { id: 'colab.uploadLocal', defaultMessage: 'Upload a file' },
  }),
  mentionCount: defineMessage<{ count: MessageValue }>({
    id: 'colab.mentionCount',
    defaultMessage: '{count} found',
  }),
  uploadFailed: defineMessage<{ reason: MessageValue }>({
    id: 'colab.uploadFailed',
    defaultMessage: 'Failed: {reason}',
  }),
  uploadReading: defineMessage<{ percent: MessageValue }>({
    id: 'colab.uploadReading',
    defaultMessage: 'Reading file {percent}%',
  }),
  uploadSending: defineMessage<{ seconds: MessageValue }>({
    id: 'colab.uploadSending',
    defaultMessage: 'Uploading… {seconds}s',
  }),
}
