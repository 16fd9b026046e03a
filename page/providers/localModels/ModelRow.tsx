/*
 * Draws one model of the index with its facts, the command that downloads it and, where possible,
 * a download button. It holds no state: the caller says whether the model is installed and how its
 * download stands, and PullButton starts the download. A failed download shows its reason here,
 * next to the button that retries it.
 */
import { CircleCheck } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Badge } from '../../ui/Badge'
import { Button } from '../../ui/Button'
import type { useCopy } from '../../ui/useCopy'
import { describePullError } from './describePull'
import { localInferenceMessages as messages } from './messages'
import type { Pull } from './modelDownloads'
import { PullButton } from './PullButton'
import { tyvPullCommand } from './shellCommands'
import type { TyvIndexModel } from './useModelSearch'

interface Props {
  /**
   * The heading shows name, but the command and the download use pull. Counts of tags and pulls
   * are compared with undefined, so a 0 still appears, while empty sizes, capabilities and
   * descriptions leave no gap.
   */
  model: TyvIndexModel
  isInstalled: boolean
  /**
   * When false, there is no download button, but the command can still be copied.
   */
  canPull: boolean
  /**
   * Undefined until a download is started, then it has either a progress or a failure.
   */
  pull: Pull | undefined
  clipboard: ReturnType<typeof useCopy>
}

export function ModelRow({ model, isInstalled, canPull, pull, clipboard }: Props) {
  // Kept whole, because describePullError needs more than formatMessage.
  const intl = useIntl()
  const { formatMessage } = intl
  // The same string is shown, copied and compared with the clipboard's last text. The name is
  // quoted where the shell needs it, so "embed" gives "tyv pull embed".
  const command = tyvPullCommand(model.pull)
  return (
    <li
      data-testid="tyv-model-row"
      className="flex flex-col gap-2 border-border-primary border-t py-4 text-sm last:pb-0"
    >
      <div className="flex flex-wrap items-center gap-x-3 gap-y-1 text-text-quiet text-xs">
        <h3 className="font-medium text-sm text-text-primary [overflow-wrap:anywhere]">
          {model.name}
        </h3>
        {model.source === 'kestro' && <Badge>{formatMessage(messages.tyvSelfBuilt)}</Badge>}
        {model.sizes.length > 0 && <span>{model.sizes.join(' / ')}</span>}
        {model.caps.length > 0 && <span>{model.caps.join(' · ')}</span>}
        <span className="ml-auto flex items-center gap-3">
          {model.tags !== undefined && <span data-testid="tyv-model-tags">{model.tags} tags</span>}
          {model.pulls !== undefined && <span data-testid="tyv-model-pulls">↓ {model.pulls}</span>}
          {isInstalled && (
            <span className="flex items-center gap-1 text-text-primary">
              <CircleCheck className="size-4" />
              {formatMessage(messages.tyvInstalled)}
            </span>
          )}
        </span>
      </div>
      {model.desc && <p className="line-clamp-2 text-text-quiet">{model.desc}</p>}
      {pull && 'failure' in pull && (
        <p
          role="alert"
          data-testid="tyv-pull-error"
          className="text-text-danger [overflow-wrap:anywhere]"
        >
          {describePullError(intl, pull.failure)}
        </p>
      )}
      <div className="flex items-center gap-2">
        <code title={command} className="min-w-0 truncate font-mono text-text-quiet text-xs">
          {command}
        </code>
        <Button
          variant="ghost"
          size="xs"
          className="text-xs"
          onClick={() => clipboard.copy(command)}
        >
          {formatMessage(
            clipboard.copied === command ? messages.tyvCopied : messages.tyvCopyCommand,
          )}
        </Button>
        {canPull && !isInstalled && <PullButton name={model.pull} pull={pull} />}
      </div>
    </li>
  )
}
