import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { DropdownMenuItem } from '../../../ui/DropdownMenu'
import { getBuiltinExtensionDescription, getExtensionDisplayName } from '../../../ui/extensionNames'
import { Switch } from '../../../ui/Switch'
import type { ExtensionToggleItem } from './extensionToggleItem'
import { extensionMenuMessages as messages } from './messages'

interface Props {
  extension: ExtensionToggleItem
  /** True from the click on the switch until the list shows the new state. */
  isToggling: boolean
  onToggle: () => void
}

export function ExtensionRow({ extension, isToggling, onToggle }: Props) {
  const intl = useIntl()
  const { name, description, enabled, pendingInSession = false } = extension
  return (
    <DropdownMenuItem
      role="menuitemcheckbox"
      aria-checked={enabled}
      aria-disabled={isToggling}
      data-testid={`extension-row-${name}`}
      data-pending={pendingInSession ? '1' : '0'}
      title={
        pendingInSession
          ? intl.formatMessage(messages.notLoadedTip)
          : getBuiltinExtensionDescription(name, intl) || description || name
      }
      onSelect={(event) => {
        event.preventDefault()
        if (!isToggling) onToggle()
      }}
      className={cn(pendingInSession && 'opacity-80', isToggling && 'cursor-wait opacity-60')}
    >
      <span className="min-w-0 truncate">{getExtensionDisplayName(name, intl)}</span>
      {pendingInSession && (
        <span
          data-testid={`extension-pending-${name}`}
          className="shrink-0 rounded-sm border border-current/40 px-1 text-[10px]"
        >
          {intl.formatMessage(messages.notLoaded)}
        </span>
      )}
      <Switch
        aria-hidden
        checked={enabled}
        disabled={isToggling}
        tabIndex={-1}
        // The row handles the click and keeps the focus; the switch only shows the state.
        onMouseDown={(event) => event.preventDefault()}
        className="ml-auto disabled:opacity-100"
      />
    </DropdownMenuItem>
  )
}
