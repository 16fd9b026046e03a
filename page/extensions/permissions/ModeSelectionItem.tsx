import { Settings } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { RadioRow } from '../../ui/RadioRow'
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
  return (
    <RadioRow
      name="modes"
      value={mode.key}
      label={formatMessage(mode.label)}
      description={formatMessage(mode.description)}
      isChosen={isCurrent}
      onChoose={onChoose}
    >
      {mode.hasRules && <RulesButton />}
    </RadioRow>
  )
}

function RulesButton() {
  const { formatMessage } = useIntl()
  const [showsRules, setShowsRules] = useState(false)
  return (
    <>
      <Button
        variant="ghost"
        shape="round"
        size="sm"
        aria-label={formatMessage(permissionRulesModalMessages.title)}
        title={formatMessage(permissionRulesModalMessages.title)}
        onClick={() => setShowsRules(true)}
      >
        <Settings />
      </Button>
      <PermissionRulesModal isOpen={showsRules} onClose={() => setShowsRules(false)} />
    </>
  )
}
