import { Folder } from 'lucide-react'
import { type MouseEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { DropdownMenu, DropdownMenuTrigger } from '../../../ui/DropdownMenu'
import { FieldMenuContent } from '../../../ui/FieldMenu'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { DirMenu } from './DirMenu'
import { splitDirForDisplay } from './dirPath'
import { dirSwitcherMessages as messages } from './messages'

interface Props {
  workingDir: string
  /** Rejects when the folder can't be changed. On success `workingDir` receives the new folder. */
  onWorkingDirChange?: (workingDir: string) => Promise<void>
  menuSide?: 'top' | 'bottom'
  className?: string
}

const isCommandClick = ({ metaKey, ctrlKey }: MouseEvent) => metaKey || ctrlKey

/** Shows and changes the folder that the agent works in. */
export function DirSwitcher(props: Props) {
  const { workingDir, onWorkingDirChange, menuSide = 'bottom', className } = props
  const { formatMessage } = useIntl()
  const [isOpen, setIsOpen] = useState(false)
  const [isBrowsing, setIsBrowsing] = useState(false)
  const [areWorktreesShown, setAreWorktreesShown] = useState(false)

  async function changeTo(dir: string) {
    try {
      await onWorkingDirChange?.(dir)
    } catch (error) {
      console.error('[DirSwitcher] Failed to update working directory:', error)
      showErrorToast({ msg: formatMessage(messages.failedToUpdateWorkingDir) })
      return
    }
    void hostBridge.addRecentDir(dir)
  }

  async function browse() {
    setIsBrowsing(true)
    const answer = await hostBridge.directoryChooser().catch(() => undefined)
    setIsBrowsing(false)
    const dir = answer?.canceled ? undefined : answer?.filePaths[0]
    if (dir) await changeTo(dir)
  }

  return (
    <DropdownMenu open={isOpen} onOpenChange={(open) => setIsOpen(open && !isBrowsing)}>
      <TooltipWrapper
        tooltipContent={workingDir}
        side={menuSide}
        className="wrap-anywhere max-w-md text-wrap"
      >
        <DropdownMenuTrigger
          asChild
          onPointerDown={(event) => {
            if (isCommandClick(event)) event.preventDefault()
          }}
          onClick={(event) => {
            if (isCommandClick(event)) void hostBridge.openDirectoryInExplorer(workingDir)
          }}
        >
          <Button
            variant="ghost"
            size="sm"
            shape="tight"
            aria-disabled={isBrowsing}
            className={cn('min-w-0 shrink text-text-secondary aria-disabled:opacity-50', className)}
          >
            <Folder />
            <span className="max-w-[200px] truncate">{splitDirForDisplay(workingDir).name}</span>
          </Button>
        </DropdownMenuTrigger>
      </TooltipWrapper>
      <FieldMenuContent side={menuSide} align="end" className="w-[26rem] max-w-[calc(100vw-2rem)]">
        <DirMenu
          workingDir={workingDir}
          areWorktreesShown={areWorktreesShown}
          onToggleWorktrees={() => setAreWorktreesShown((areShown) => !areShown)}
          onPick={(dir) => {
            setIsOpen(false)
            if (dir !== workingDir) void changeTo(dir)
          }}
          onBrowse={browse}
        />
      </FieldMenuContent>
    </DropdownMenu>
  )
}
