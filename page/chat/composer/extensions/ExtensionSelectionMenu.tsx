import { Blocks } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { DropdownMenu, DropdownMenuTrigger } from '../../../ui/DropdownMenu'
import { FieldMenuContent, MenuSearchField } from '../../../ui/FieldMenu'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { arrangeExtensions } from './arrangeExtensions'
import { ExtensionRow } from './ExtensionRow'
import type { ExtensionToggleItem } from './extensionToggleItem'
import { bottomMenuExtensionSelectionMessages as messages } from './messages'

interface Props {
  /** Undefined while unknown. */
  extensions?: readonly ExtensionToggleItem[]
  /** Tells which chats the switches apply to. */
  description: string
  togglingNames: ReadonlySet<string>
  isSortPending: boolean
  onToggle: (extension: ExtensionToggleItem) => void
  onClose?: () => void
}

/** Button with the number of enabled extensions, and the menu that switches them. */
export function ExtensionSelectionMenu(props: Props) {
  const { extensions = [], description, togglingNames, isSortPending, onToggle, onClose } = props
  const { formatMessage } = useIntl()
  const [search, setSearch] = useState('')
  const found = arrangeExtensions(extensions, search)
  const title = formatMessage(messages.manageExtensions)

  function changeOpen(isOpen: boolean) {
    if (isOpen) return
    setSearch('')
    onClose?.()
  }

  return (
    <DropdownMenu onOpenChange={changeOpen}>
      <TooltipWrapper tooltipContent={title}>
        <DropdownMenuTrigger asChild>
          <Button
            variant="ghost"
            size="sm"
            shape="tight"
            className={cn('text-text-secondary', extensions.length === 0 && 'invisible')}
          >
            <Blocks />
            <span className="sr-only">{title}</span>
            <span className="tabular-nums">
              {extensions.filter(({ enabled }) => enabled).length}
            </span>
          </Button>
        </DropdownMenuTrigger>
      </TooltipWrapper>
      <FieldMenuContent side="top" align="center" className="w-64">
        <MenuSearchField
          label={formatMessage(messages.searchExtensions)}
          value={search}
          onChange={setSearch}
        />
        <p className="shrink-0 px-2 pb-1 text-text-secondary text-xs">{description}</p>
        <div
          className={cn(
            'thin-scrollbar max-h-[400px] overflow-y-auto transition-opacity duration-300',
            isSortPending && 'opacity-50',
          )}
        >
          {found.map((extension) => (
            <ExtensionRow
              key={extension.extensionKey ?? extension.name}
              extension={extension}
              isToggling={togglingNames.has(extension.name)}
              onToggle={() => onToggle(extension)}
            />
          ))}
          {found.length === 0 && (
            <p className="px-2 py-1.5 text-sm text-text-secondary">
              {formatMessage(search ? messages.noExtensionsFound : messages.noExtensionsAvailable)}
            </p>
          )}
        </div>
      </FieldMenuContent>
    </DropdownMenu>
  )
}
