import { ChevronDown } from 'lucide-react'
import { useIntl } from 'react-intl'
import {
  type ToolInfo,
  type ToolPermissionRule,
  toolPermissionRule,
} from '../../../protocol/records/tools'
import { Button } from '../../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '../../ui/DropdownMenu'
import { permissionModalMessages as messages } from './messages'
import { firstSentence } from './toolPermissions'

const labels = {
  always_allow: messages.alwaysAllow,
  ask_before: messages.askBefore,
  never_allow: messages.neverAllow,
}

interface Props {
  tool: ToolInfo
  permission: ToolPermissionRule
  onPick: (permission: ToolPermissionRule) => void
}

export function ToolPermissionRow({ tool, permission, onPick }: Props) {
  const { formatMessage } = useIntl()
  const description = firstSentence(tool.description ?? '')
  return (
    <div className="flex items-center gap-4">
      <div className="min-w-0 flex-1 text-sm [overflow-wrap:anywhere]">
        <p>{tool.name}</p>
        {description && <p className="text-text-quiet text-xs">{description}</p>}
      </div>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            variant="secondary"
            size="sm"
            aria-label={`${tool.name}: ${formatMessage(labels[permission])}`}
          >
            {formatMessage(labels[permission])}
            <ChevronDown />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuRadioGroup value={permission}>
            {toolPermissionRule.options.map((rule) => (
              <DropdownMenuRadioItem key={rule} value={rule} onSelect={() => onPick(rule)}>
                {formatMessage(labels[rule])}
              </DropdownMenuRadioItem>
            ))}
          </DropdownMenuRadioGroup>
        </DropdownMenuContent>
      </DropdownMenu>
    </div>
  )
}
