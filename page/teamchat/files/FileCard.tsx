import { Download, FolderOpen, RotateCw } from 'lucide-react'
import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { ErrorText } from '../../ui/ErrorText'
import { colab } from '../client/colab'
import type { ColabFileState } from '../client/downloads'
import { describeFailure } from '../client/failure'
import { ImagePart } from '../media/ImagePart'
import { resolveImagePreview } from '../media/resolveImagePreview'
import { ProgressLine } from '../ProgressLine'
import { downloadFailureKind } from './downloadFailureKind'
import { FileName } from './FileName'
import { fileKindIcon } from './fileKindIcon'
import { type FileBody, readFileBody } from './fileMessage'
import { formatFileSize } from './formatFileSize'
import { colabFileMessages as messages } from './messages'

/** State of a message's file on this computer: its download, its previews and their failures. */
export interface FileFacts {
  fileState?: ColabFileState
  serverPreview?: string
  previewFailure?: unknown
  localPreview?: string
  localMissing?: boolean
}

interface Props extends FileFacts {
  conversation: string
  seq: number
  body: string
  onShow: (picture: { src: string; name: string }) => void
}

const noFile: FileBody = { name: '', size: 0, mime: '', path: '' }

/** A file that somebody has sent, with a button to download it. */
export function FileCard({ conversation, seq, body, onShow, ...facts }: Props) {
  const intl = useIntl()
  const { fileState } = facts
  const file = useMemo(() => readFileBody({ body }) ?? noFile, [body])
  const expired = !file.path
  const isSaved = fileState?.status === 'done'
  const name = file.name || intl.formatMessage(messages.attachment)
  const image = resolveImagePreview({
    isImage: file.mime.startsWith('image/'),
    expired,
    serverPreview: facts.serverPreview,
    localPreview: facts.localPreview,
    downloadedPath: isSaved ? fileState.path : undefined,
    localMissing: facts.localMissing,
    failure: facts.previewFailure,
  })
  const status = intl.formatMessage(messages[findStatus(fileState, expired)])
  return (
    <div className="w-80 max-w-full space-y-2">
      {image && <ImagePart {...{ conversation, seq, image, onShow }} file={{ ...file, name }} />}
      <div className="flex items-center gap-2.5 rounded-lg border border-border-primary bg-background-primary p-2.5 text-text-primary">
        {fileKindIcon(name, 'size-6')}
        <div className="min-w-0 flex-1 text-xs">
          <FileName name={name} className="font-medium" />
          <p className="text-text-quiet">
            {[formatFileSize(file.size), status].filter(Boolean).join(' · ')}
          </p>
          {fileState?.status === 'error' && (
            <ErrorText className="text-xs">{describeFailure(fileState.error, intl)}</ErrorText>
          )}
        </div>
        {(isSaved || !expired) && (
          <FileButton
            state={fileState}
            onDownload={() =>
              void colab.downloads.downloadFile(conversation, seq, file.name || 'download')
            }
            onReveal={() => void colab.downloads.revealFile(conversation, seq, name)}
          />
        )}
      </div>
    </div>
  )
}

function findStatus(
  state: ColabFileState | undefined,
  expired: boolean,
): keyof typeof messages & `file${string}` {
  // The copy on this computer outlives the platform's.
  if (state?.status === 'done') return 'fileSaved'
  if (expired) return 'fileExpired'
  if (state?.status === 'busy') return 'fileDownloading'
  const failure = downloadFailureKind(state, expired)
  if (failure) return failure === 'gone' ? 'fileGone' : 'fileFailed'
  return 'fileAvailable'
}

interface ButtonProps {
  state?: ColabFileState
  onDownload: () => void
  onReveal: () => void
}

function FileButton({ state, onDownload, onReveal }: ButtonProps) {
  const { formatMessage } = useIntl()
  const look = { variant: 'outline', size: 'xs', className: 'text-xs' } as const
  if (state?.status === 'busy') {
    return (
      <Button {...look} disabled className="relative overflow-hidden text-xs">
        {formatMessage(messages.downloadingShort)}
        <ProgressLine
          label={formatMessage(messages.fileDownloading)}
          className="absolute inset-x-0 bottom-0 h-0.5"
        />
      </Button>
    )
  }
  if (state?.status === 'done') {
    return (
      <Button {...look} title={state.path} onClick={onReveal}>
        <FolderOpen />
        {formatMessage(messages.reveal)}
      </Button>
    )
  }
  return (
    <Button {...look} onClick={onDownload}>
      {state ? <RotateCw /> : <Download />}
      {formatMessage(state ? messages.retry : messages.download)}
    </Button>
  )
}
