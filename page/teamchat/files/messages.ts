import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const colabFileMessages = {
  ...defineMessages({
    attachment: { id: 'colab.attachment', defaultMessage: 'Attachment' },
    download: { id: 'colab.download', defaultMessage: 'Download' },
    downloadingShort: { id: 'colab.downloadingShort', defaultMessage: 'Downloading' },
    fileAvailable: { id: 'colab.fileAvailable', defaultMessage: 'Downloadable to this computer' },
    fileDownloading: { id: 'colab.fileDownloading', defaultMessage: 'Downloading…' },
    fileExpired: {
      id: 'colab.fileExpired',
      defaultMessage: 'Expired (the server keeps files for 7 days)',
    },
    fileFailed: { id: 'colab.fileFailed', defaultMessage: 'Download failed' },
    fileGone: { id: 'colab.fileGone', defaultMessage: 'Cleaned up on server' },
    fileSaved: { id: 'colab.fileSaved', defaultMessage: 'Saved to this computer' },
    imageCleaned: {
      id: 'colab.imageCleaned',
      defaultMessage: 'Image cleaned up on server (kept 7 days)',
    },
    imageCleanedTip: {
      id: 'colab.imageCleanedTip',
      defaultMessage: 'The server keeps attachments for 7 days; this image is already cleaned up.',
    },
    imageLocalCopy: { id: 'colab.imageLocalCopy', defaultMessage: 'Local copy on this computer' },
    imageLocalMissing: {
      id: 'colab.imageLocalMissing',
      defaultMessage: 'Cleaned up on the server, and no local copy was found (kept 7 days)',
    },
    retry: { id: 'colab.retry', defaultMessage: 'Retry' },
    reveal: { id: 'colab.reveal', defaultMessage: 'Show in folder' },
  }),
  previewFailedRetry: defineMessage<{ reason: MessageValue }>({
    id: 'colab.previewFailedRetry',
    defaultMessage: 'Preview failed: {reason} · click to retry',
  }),
}
