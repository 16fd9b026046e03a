import { defineMessages } from 'react-intl'

export const qemMessageMessages = defineMessages({
  silentTurnNotice: {
    id: 'qemMessage.silentTurnNotice',
    defaultMessage:
      'The model returned nothing this turn — usually the model service was unavailable or the request was cut off. Try again, or switch to another model.',
  },
  silentTurnRetry: { id: 'qemMessage.silentTurnRetry', defaultMessage: 'Try again' },
  regenerate: { id: 'qemMessage.regenerate', defaultMessage: 'Regenerate' },
  regenerateHint: {
    id: 'qemMessage.regenerateHint',
    defaultMessage: 'Run the same prompt again and replace this reply',
  },
  speak: { id: 'qemMessage.speak', defaultMessage: 'Play' },
  speakFailed: { id: 'qemMessage.speakFailed', defaultMessage: 'Speech playback failed' },
  speakHint: { id: 'qemMessage.speakHint', defaultMessage: 'Read this reply aloud' },
  exportPdf: { id: 'qemMessage.exportPdf', defaultMessage: 'Export' },
  exportPdfHint: {
    id: 'qemMessage.exportPdfHint',
    defaultMessage: 'Save this reply to a local file',
  },
  exportPdfItem: { id: 'qemMessage.exportPdfItem', defaultMessage: 'Export as PDF' },
  exportMarkdown: { id: 'qemMessage.exportMarkdown', defaultMessage: 'Export as Markdown' },
  exportMarkdownFailed: { id: 'qemMessage.exportMarkdownFailed', defaultMessage: 'Export failed' },
})

export const messageCopyActionsMessages = defineMessages({
  copied: { id: 'messageCopyActions.copied', defaultMessage: 'Copied' },
  copyMarkdown: { id: 'messageCopyActions.copyMarkdown', defaultMessage: 'Copy Markdown' },
  copyMarkdownHint: {
    id: 'messageCopyActions.copyMarkdownHint',
    defaultMessage: 'Copy as Markdown source',
  },
  copyText: { id: 'messageCopyActions.copyText', defaultMessage: 'Copy text' },
  copyTextHint: {
    id: 'messageCopyActions.copyTextHint',
    defaultMessage: 'Copy as plain text (what you see)',
  },
})
