import { Settings } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import type { AgentMode } from './agentModes'
import { permissionRulesModalMessages } from './messages'
import { PermissionRulesModal } from './PermissionRulesModal'

interface Props {
  mode: AgentMode
  isCurrent: boolean
  onChoose: () => void
}

export function ModeSelectionItem({ mode, isCurrent, onChoose }: Props) {
  const { formatMessage } = useIntl()
  const [showsRules, setShowsRules] = useState(false)
  return (
    <div
      className={cn(
        'relative flex items-center rounded-lg transition-colors hover:bg-background-secondary',
        isCurrent && 'bg-background-secondary',
      )}
    >
      <label className="flex min-w-0 flex-1 cursor-pointer items-center gap-4 px-3 py-2">
        <span className={cn('min-w-0 flex-1 text-sm', mode.hasRules && 'pr-10')}>
          <span className="block">{formatMessage(mode.label)}</span>
          <span className="block text-text-quiet text-xs">{formatMessage(mode.description)}</span>
        </span>
        <input
          type="radio"
          name="modes"
          value={mode.key}
          checked={isCurrent}
          onChange={onChoose}
          className="size-4 shrink-0 cursor-pointer accent-background-info"
        />
      </label>
      {mode.hasRules && (
        <>
          <Button
            variant="ghost"
            shape="round"
            size="sm"
            aria-label={formatMessage(permissionRulesModalMessages.title)}
            title={formatMessage(permissionRulesModalMessages.title)}
            onClick={() => setShowsRules(true)}
            // Beside the mark of the choice, which stands at the same place in every row.
            className="absolute right-10"
          >
            <Settings />
          </Button>
          <PermissionRulesModal isOpen={showsRules} onClose={() => setShowsRules(false)} />
        </>
      )}
    </div>
  )
}
