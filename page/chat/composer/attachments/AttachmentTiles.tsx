/*
 * Shows the images and files waiting in a chat's attachment store and lets the user remove them.
 * Images always appear as thumbnails, while files do so only if they are pictures and otherwise
 * get a chip with extension and type. Tiles change when the store does: an entry starts with a
 * spinner and gains its remove button once it has stopped loading, with or without an error.
 */
import { LoaderCircle, X } from 'lucide-react'
import { useIntl } from 'react-intl'
import { chatInputMessages as messages } from '../messages'
import { changeAttachments, type DroppedFile, useAttachments } from './attachmentStore'

/** Attachments of a chat's next message, each with a button to remove it. */
export function AttachmentTiles({ chat }: { chat: string }) {
  const { formatMessage } = useIntl()
  const { images, files } = useAttachments(chat)
  // Without attachments the list must not be there at all, since its minimum height would leave a
  // gap.
  if (images.length + files.length === 0) return null

  // Filters both lists by the same id, so an id must be unique across images and files.
  function remove(id: string) {
    const stays = (entry: { id: string }) => entry.id !== id
    // Works on the lists the store passes in, not on those of the last render, which may be out of
    // date by the time of the click.
    changeAttachments(chat, (now) => ({
      images: now.images.filter(stays),
      files: now.files.filter(stays),
    }))
  }

  return (
    <ul className="thin-scrollbar flex max-h-50 min-h-23 flex-wrap gap-3 overflow-y-auto px-4 pt-2 pb-1">
      {images.map(({ id, error, ...image }) => (
        <li key={id} className="relative">
          <Thumbnail {...image} name={`Pasted image ${id}`} error={error} />
          {!image.isLoading && (
            <RemoveButton label={formatMessage(messages.removeImage)} onClick={() => remove(id)} />
          )}
        </li>
      ))}
      {files.map((file) => (
        <li key={file.id} className="relative">
          {file.isImage ? <Thumbnail {...file} /> : <FileChip file={file} />}
          {!file.isLoading && (
            <RemoveButton
              label={formatMessage(messages.removeFile)}
              fileName={file.name}
              onClick={() => remove(file.id)}
            />
          )}
        </li>
      ))}
    </ul>
  )
}

interface ThumbnailProps {
  name: string
  /**
   * Missing or empty while there is nothing to show; then no `img` is rendered, which would
   * otherwise appear broken.
   */
  dataUrl?: string
  isLoading: boolean
  /**
   * Shown inside the tile, cut off after five lines; the tooltip holds the full text.
   */
  error?: string
}

function Thumbnail({ name, dataUrl, isLoading, error }: ThumbnailProps) {
  return (
    <div className="flex size-20 items-center justify-center overflow-hidden rounded-lg border border-border-primary bg-background-secondary">
      {dataUrl && <img src={dataUrl} alt={name} className="size-full object-cover" />}
      {isLoading && <LoaderCircle className="size-5 animate-spin text-text-secondary" />}
      {error && (
        <p
          role="alert"
          title={error}
          className="mx-1.5 line-clamp-5 text-center text-[10px] text-text-danger leading-3"
        >
          {error}
        </p>
      )}
    </div>
  )
}

function FileChip({ file: { name, type, error } }: { file: DroppedFile }) {
  const { formatMessage } = useIntl()
  // The part after the last dot: "report.pdf" gives "PDF" and "Makefile", having no dot, gives
  // "MAKEFILE". A name that ends in a dot leaves an empty part and so gives "FILE".
  const extension = name.split('.').at(-1)?.toUpperCase() || 'FILE'
  return (
    <div className="flex h-20 max-w-72 items-center gap-3 rounded-lg border border-border-primary bg-background-secondary py-3 pr-5 pl-3">
      <span className="max-w-24 shrink-0 truncate rounded-md bg-background-tertiary px-2 py-1 font-medium text-xs">
        {extension}
      </span>
      <div className="min-w-0 text-sm">
        <p title={name} className="truncate">
          {name}
        </p>
        {error ? (
          <p role="alert" title={error} className="line-clamp-2 text-text-danger text-xs">
            {error}
          </p>
        ) : (
          <p className="truncate text-text-secondary text-xs">
            {type || formatMessage(messages.unknownType)}
          </p>
        )}
      </div>
    </div>
  )
}

interface RemoveButtonProps {
  label: string
  /**
   * Tooltip that tells files apart, because their buttons share the same label. Pasted images go
   * without it.
   */
  fileName?: string
  onClick: () => void
}

function RemoveButton({ label, fileName, onClick }: RemoveButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      title={fileName}
      onClick={onClick}
      className="absolute -top-1.5 -right-1.5 cursor-pointer rounded-full bg-background-inverse p-0.5 text-text-inverse"
    >
      <X className="size-3.5" />
    </button>
  )
}
