/*
 * Splits a group's files into pictures and others and shows the first few of each, as thumbnails
 * and as rows. While pictures are on show, it holds a loaded preview for each and releases it when
 * the list changes or the section goes away. Previews and download states come in through the
 * props and are looked up by conversation and message number, so this component stores nothing
 * itself.
 */
import { useEffect } from 'react'
import { useIntl } from 'react-intl'
import type { FileStates } from '../client/downloads'
import { messageKey } from '../client/messageKey'
import type { ColabFile } from '../client/records'
import { RailLinesSkeleton } from '../skeletons/skeletons'
import { FileRow } from './FileRow'
import { FileThumb } from './FileThumb'
import { colabRailMessages as messages } from './messages'
import { RailSection } from './RailSection'

export interface RailFileActions {
  /** Loads a picture. The returned function allows it to be dropped from memory. */
  onLoadPreview: (seq: number, mime: string, size: number) => () => void
  onDownloadFile: (seq: number, name: string) => void
  /**
   * Left out where a file can't be shown in its folder; rows and thumbnails then download instead.
   */
  onRevealFile?: (seq: number, name: string) => void
}

interface Props extends RailFileActions {
  files: readonly ColabFile[]
  loading: boolean
  convId: string
  fileStates: FileStates
  previews: Readonly<Record<string, string>>
}

/**
 * Both limits keep the start of the list, so `files` must arrive with the newest first.
 */
const mostThumbs = 9
const mostRows = 5

const isImageFile = ({ mime }: ColabFile) => mime.startsWith('image/')

/** The newest files of the group: pictures first, then the others. */
export function RailFiles(props: Props) {
  const { files, loading, convId, fileStates, previews, onLoadPreview } = props
  const { formatMessage } = useIntl()
  const images = files.filter(isImageFile)
  const others = files.filter((file) => !isImageFile(file))

  // Each load returns its own release, and cleanup calls them all, so loads and releases stay in
  // pairs.
  useEffect(() => {
    // Filters `files` again instead of using `images`, which is a new array at each render and, as
    // a dependency, would release and reload the previews every time. For the same reason, `files`
    // and `onLoadPreview` must keep their identity between renders. The limit must match the one
    // used for the thumbnails, or some would stay without a preview.
    const shown = files.filter(isImageFile).slice(0, mostThumbs)
    const releases = shown.map(({ seq, mime, size }) => onLoadPreview(seq, mime, size))
    return () => {
      for (const release of releases) release()
    }
  }, [files, onLoadPreview])

  // The header counts all files, including those cut off. With 12 pictures, nine thumbnails are
  // followed by a tile with +3. Rows beyond the fifth get no such tile. A single picture skips the
  // grid and gets a 4:3 box.
  return (
    <RailSection title={formatMessage(messages.files)} count={files.length}>
      {files.length === 0 &&
        (loading ? (
          <RailLinesSkeleton lines={2} />
        ) : (
          <p className="text-text-quiet text-xs">{formatMessage(messages.noFiles)}</p>
        ))}
      {images.length > 0 && (
        <div className={images.length > 1 ? 'grid grid-cols-3 gap-1' : 'aspect-4/3'}>
          {images.slice(0, mostThumbs).map((file) => (
            <FileThumb
              key={file.seq}
              file={file}
              state={fileStates[messageKey(convId, file.seq)]}
              preview={previews[messageKey(convId, file.seq)]}
              isSquare={images.length > 1}
              {...props}
            />
          ))}
          {images.length > mostThumbs && (
            <span className="grid aspect-square place-items-center rounded-md bg-background-secondary text-text-quiet text-xs">
              +{images.length - mostThumbs}
            </span>
          )}
        </div>
      )}
      {others.length > 0 && (
        <ul className="mt-2 space-y-2">
          {others.slice(0, mostRows).map((file) => (
            <FileRow
              key={file.seq}
              file={file}
              state={fileStates[messageKey(convId, file.seq)]}
              {...props}
            />
          ))}
        </ul>
      )}
    </RailSection>
  )
}
