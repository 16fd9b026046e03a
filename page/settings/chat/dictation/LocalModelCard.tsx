/*
 * Shows one speech recognition model with the controls that fit its state: cancel while a download
 * runs, choose and delete once it is there, and download otherwise. The download itself, with its
 * progress and error, comes from a hook that also gets the callback for reloading the list.
 * Choosing and deleting are left to the parent, which owns the active model. Whether a model is
 * downloaded is taken from the list, so the card changes for good only after a reload.
 */
import { Check, Download, Trash2, X } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { LocalWhisperModel } from '../../../../protocol/records/dictation'
import { Badge } from '../../../ui/Badge'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { ErrorText } from '../../../ui/ErrorText'
import { Bar } from '../../Bar'
import { memoryPanelMessages } from '../memory/messages'
import { dictationSettingsMessages, localModelManagerMessages as messages } from './messages'
import { capitalize, formatSize } from './modelLabels'
import { useModelDownload } from './useModelDownload'

interface Props {
  model: LocalWhisperModel
  /**
   * Whether this is the model stored as the choice, which doesn't depend on it being downloaded.
   */
  isActive: boolean
  onChoose: () => void
  /**
   * Reports the wish to delete. The card itself asks for no confirmation.
   */
  onDelete: () => void
  /** Reloads the list of models. */
  onChange: () => Promise<void>
}

export function LocalModelCard({ model, isActive, onChoose, onDelete, onChange }: Props) {
  const { formatMessage } = useIntl()
  const { isRunning, progress, error, start, cancel } = useModelDownload(model, onChange)
  const { id, description, sizeMb, recommended, downloaded } = model
  // The title is made from the id, not from the model's label, so "tiny" appears as "Tiny".
  const title = capitalize(id)
  // Rounded once so that the bar, its ARIA value and the number agree: 42.4 gives 42% and a share
  // of 0.42. Before the first progress arrives it is 0.
  const percent = Math.round(progress?.progressPercent ?? 0)
  // A running download takes precedence over the downloaded flag, both for the radio button and
  // for the controls at the end, so a model can't be chosen or deleted in the meantime. The byte
  // counts are left out until there is progress to show, while the bar is already there at 0. The
  // error is independent of the state: after a failed download it stands beside the download
  // button, which then serves as the retry. The radio buttons of all cards share one name and so
  // form a single group.
  return (
    <li
      className={cn(
        'flex items-center gap-3 rounded-lg border border-border-primary p-3 text-sm',
        isActive && 'border-border-info',
      )}
    >
      {downloaded && !isRunning && (
        <input
          type="radio"
          name="dictationModel"
          aria-label={title}
          checked={isActive}
          onChange={onChoose}
          className="size-4 shrink-0 cursor-pointer"
        />
      )}
      <div className="min-w-0 flex-1">
        <div className="flex flex-wrap items-center gap-2">
          <h4>{title}</h4>
          <span className="text-text-quiet text-xs">{sizeMb}MB</span>
          {recommended && <Badge>{formatMessage(messages.recommended)}</Badge>}
          {isActive && <Badge>{formatMessage(messages.active)}</Badge>}
        </div>
        <p className="text-text-quiet text-xs">{description}</p>
        {recommended && (
          <p className="text-text-quiet text-xs">
            {formatMessage(messages.recommendedForHardware)}
          </p>
        )}
        {isRunning && (
          <div className="mt-2 flex items-center gap-3 text-text-quiet text-xs tabular-nums">
            <Bar
              share={percent / 100}
              role="progressbar"
              aria-label={title}
              aria-valuenow={percent}
              className="flex-1"
            />
            {progress &&
              `${formatSize(progress.bytesDownloaded)} / ${formatSize(progress.totalBytes)}`}
          </div>
        )}
        {error !== undefined && <ErrorText className="mt-1 text-xs">{error}</ErrorText>}
      </div>
      {isRunning ? (
        <>
          <span className="tabular-nums">{percent}%</span>
          <Button
            variant="ghost"
            shape="round"
            size="sm"
            aria-label={formatMessage(dictationSettingsMessages.cancel)}
            onClick={cancel}
          >
            <X />
          </Button>
        </>
      ) : downloaded ? (
        <>
          <span className="flex items-center gap-1.5">
            <Check className="size-4 text-text-success" />
            {formatMessage(messages.downloaded)}
          </span>
          <Button
            variant="ghost"
            shape="round"
            size="sm"
            aria-label={`${formatMessage(memoryPanelMessages.delete)}: ${title}`}
            onClick={onDelete}
          >
            <Trash2 />
          </Button>
        </>
      ) : (
        <Button variant="outline" size="sm" onClick={start}>
          <Download />
          {formatMessage(messages.download)}
        </Button>
      )}
    </li>
  )
}
