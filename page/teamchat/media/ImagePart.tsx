import { Image } from 'lucide-react'
import { useIntl } from 'react-intl'
import { colab } from '../client/colab'
import { describeFailure } from '../client/failure'
import type { FileBody } from '../files/fileMessage'
import { formatFileSize } from '../files/formatFileSize'
import { colabFileMessages as messages } from '../files/messages'
import { InViewTrigger } from './InViewTrigger'
import type { ImagePreview } from './resolveImagePreview'

interface Props {
  conversation: string
  seq: number
  file: FileBody
  image: ImagePreview
  onShow: (picture: { src: string; name: string }) => void
}

/** The picture of a message, or a placeholder that tells why it is missing. */
export function ImagePart({ conversation, seq, file, image, onShow }: Props) {
  const intl = useIntl()
  const { name, size, mime } = file
  const { previews, downloads } = colab

  // Server pictures can be dropped from memory out of view, so they load each time they appear.
  const isFromServer =
    image.kind === 'pending-server' || (image.kind === 'image' && image.from === 'server')
  function load() {
    if (isFromServer) return previews.ensurePreview(conversation, seq, mime, size)
    if (image.kind === 'pending-local') {
      void previews.ensureLocalPreview(conversation, seq, image.path)
    }
  }

  function renderImage() {
    if (image.kind === 'image') {
      const isLocal = image.from === 'local'
      return (
        <button
          type="button"
          title={isLocal ? intl.formatMessage(messages.imageLocalCopy) : name}
          onClick={() => onShow({ src: image.src, name })}
          className="block cursor-zoom-in overflow-hidden rounded-lg"
        >
          <img
            src={image.src}
            alt={name}
            onError={isLocal ? undefined : () => previews.markPreviewFailed(conversation, seq)}
            className="max-h-60 max-w-full"
          />
        </button>
      )
    }
    if (image.kind === 'cleaned') {
      const { localCopyMissing } = image
      return (
        <p
          title={intl.formatMessage(messages.imageCleanedTip)}
          className="rounded-lg border border-border-tertiary border-dashed px-3 py-2 text-text-quiet text-xs"
        >
          {intl.formatMessage(
            localCopyMissing ? messages.imageLocalMissing : messages.imageCleaned,
          )}{' '}
          {formatFileSize(size)}
        </p>
      )
    }
    if (image.kind === 'failed') {
      const reason = describeFailure(image.reason, intl)
      return (
        <button
          type="button"
          onClick={() => previews.retryPreview(conversation, seq, mime, size)}
          className="cursor-pointer rounded-lg border border-border-tertiary border-dashed px-3 py-2 text-left text-text-quiet text-xs hover:text-text-primary"
        >
          {intl.formatMessage(messages.previewFailedRetry, { reason })}
        </button>
      )
    }
    return (
      <button
        type="button"
        aria-label={name}
        onClick={() => void downloads.openFile(conversation, seq, name)}
        className="grid h-[120px] w-[180px] animate-pulse cursor-pointer place-items-center rounded-lg bg-background-tertiary text-text-quiet"
      >
        <Image className="size-6" />
      </button>
    )
  }
  return (
    <InViewTrigger key={String(isFromServer)} onEnter={load}>
      {renderImage()}
    </InViewTrigger>
  )
}
