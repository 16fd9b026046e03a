/*
 * Shows one file that isn't a picture as a row with its icon, shortened name, size and expiry, and
 * one action. The action follows the download's state: retry after a failure, a plain text while
 * busy, otherwise a button that downloads the file or shows it in its folder. The row keeps no
 * state of its own; a click goes to the callbacks, and the new state comes back through the props.
 */
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import type { ColabFileState } from '../client/downloads'
import { describeFailure } from '../client/failure'
import type { ColabFile } from '../client/records'
import { downloadFailureKind } from '../files/downloadFailureKind'
import { fileKindIcon } from '../files/fileKindIcon'
import { shortenFileName } from '../files/fileNameEnding'
import { formatFileSize } from '../files/formatFileSize'
import { colabFileMessages as fileMessages } from '../files/messages'
import { fileExpiryLabel } from './fileExpiryLabel'
import { colabRailMessages } from './messages'
import type { RailFileActions } from './RailFiles'

/** Characters of a name that take two or three lines. */
const longestName = 36

interface Props extends RailFileActions {
  file: ColabFile
  /**
   * Undefined for a file without a download state, which leads to the download button.
   */
  state?: ColabFileState
}

export function FileRow({ file, state, onDownloadFile, onRevealFile }: Props) {
  const intl = useIntl()
  const { seq, name, size, expired } = file
  // The expiry is worked out at render time, so its text moves on only when the row renders again.
  // Empty details are filtered out below, which avoids a stray separator.
  const details = [formatFileSize(size), fileExpiryLabel(file, Date.now(), intl)]
  const failure = downloadFailureKind(state, expired)
  const download = () => onDownloadFile(seq, name)

  // The order matters: failure first, then busy, then the button for all remaining states.
  function renderAction() {
    const action = 'shrink-0 cursor-pointer rounded-sm text-[11px] hover:underline'
    // The test of `status` also tells TypeScript that `state.error` exists. An error for which
    // `downloadFailureKind` returns nothing falls through to the last button.
    if (failure && state?.status === 'error') {
      return (
        <button
          type="button"
          data-testid={`file-retry-${seq}`}
          title={describeFailure(state.error, intl)}
          onClick={download}
          className={cn(action, 'text-text-danger')}
        >
          {intl.formatMessage(failure === 'gone' ? fileMessages.fileGone : fileMessages.fileFailed)}
        </button>
      )
    }
    if (state?.status === 'busy') {
      return (
        <span className="shrink-0 text-[11px] text-text-quiet">
          {intl.formatMessage(fileMessages.fileDownloading)}
        </span>
      )
    }
    // Needs the callback as well as the finished download. Without `onRevealFile`, a finished file
    // keeps a download button, so the label always matches what the click does.
    const isSaved = state?.status === 'done' && onRevealFile
    // An expired file can still be requested, but under the retry label. A saved copy takes
    // precedence over expiry.
    const label = isSaved
      ? colabRailMessages.showInFolderShort
      : expired
        ? colabRailMessages.retryDownload
        : fileMessages.download
    return (
      <button
        type="button"
        onClick={isSaved ? () => onRevealFile(seq, name) : download}
        className={cn(action, 'text-text-info')}
      >
        {intl.formatMessage(label)}
      </button>
    )
  }

  // The name is cut to `longestName` characters, so the tooltip carries the full one.
  return (
    <li data-testid={`file-row-${seq}`} className="flex items-start gap-2 text-xs">
      {fileKindIcon(name, 'mt-0.5 size-4')}
      <div className="min-w-0 flex-1">
        <div className="flex items-start gap-2">
          <p title={name} className="min-w-0 flex-1 [overflow-wrap:anywhere]">
            {shortenFileName(name, longestName)}
          </p>
          {renderAction()}
        </div>
        <p className="text-[11px] text-text-quiet">{details.filter(Boolean).join(' · ')}</p>
      </div>
    </li>
  )
}
