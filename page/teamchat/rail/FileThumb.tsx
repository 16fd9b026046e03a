/*
 * Shows one picture file as a button filled by its preview, or by an icon until there is one. A
 * dark layer over it carries a text: a running or failed download keeps it visible, otherwise it
 * appears on hover or keyboard focus and names what a click is for. The click shows a saved file
 * in its folder or starts a download.
 */
import { Image } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import type { ColabFileState } from '../client/downloads'
import type { ColabFile } from '../client/records'
import { formatFileSize } from '../files/formatFileSize'
import { colabFileMessages } from '../files/messages'
import { colabRailMessages } from './messages'
import type { RailFileActions } from './RailFiles'

interface Props extends RailFileActions {
  file: ColabFile
  state?: ColabFileState
  /** Address of the picture, once it has loaded. */
  preview?: string
  /**
   * True in the grid of several pictures. A single picture fills the box that its parent sizes.
   */
  isSquare: boolean
}

export function FileThumb({ file, state, preview, isSquare, ...actions }: Props) {
  const { formatMessage } = useIntl()
  const { seq, name, size, expired } = file
  const { onDownloadFile, onRevealFile } = actions
  const isSaved = state?.status === 'done'
  // Seen only when `progress` is undefined. A saved copy comes before expiry, because it can still
  // be opened after the platform's file has gone.
  const caption = isSaved
    ? colabRailMessages.showInFolderShort
    : expired
      ? colabFileMessages.fileGone
      : colabFileMessages.download
  // A file without a state is looked up as `done`, whose entry is undefined. That means no
  // permanent text, not that the file is saved: `isSaved` stays false for it.
  const progress = {
    busy: colabFileMessages.fileDownloading,
    error: colabFileMessages.fileFailed,
    done: undefined,
  }[state?.status ?? 'done']
  // The picture has an empty `alt` because the button's label already names the file.
  return (
    <button
      type="button"
      data-testid={`file-thumb-${seq}`}
      aria-label={name}
      title={[name, formatFileSize(size)].filter(Boolean).join(' · ')}
      onClick={() =>
        isSaved && onRevealFile ? onRevealFile(seq, name) : onDownloadFile(seq, name)
      }
      className={cn(
        'group relative grid size-full cursor-pointer place-items-center overflow-hidden rounded-md bg-background-secondary text-center text-[10px] leading-3',
        isSquare && 'aspect-square',
      )}
    >
      {preview ? (
        <img src={preview} alt="" loading="lazy" className="absolute size-full object-cover" />
      ) : (
        <Image className="size-5 text-text-quiet" />
      )}
      <span
        className={cn(
          'absolute inset-0 grid place-items-center bg-black/60 p-1 text-white',
          !progress &&
            'opacity-0 transition-opacity in-[.group:hover]:opacity-100 group-focus-visible:opacity-100',
        )}
      >
        {formatMessage(progress ?? caption)}
      </span>
    </button>
  )
}
