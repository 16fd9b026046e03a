import { Check, ChevronDown, Folder, FolderOpen, GitBranch } from 'lucide-react'
import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { DropdownMenuItem, DropdownMenuSeparator } from '../../../ui/DropdownMenu'
import { openInFileManager } from '../../../ui/messages'
import { DirectoryEntryRow } from './DirectoryEntryRow'
import { dirSwitcherMessages as messages } from './messages'
import { PathField } from './PathField'
import { useRecentDirs } from './useRecentDirs'

interface Props {
  workingDir: string
  areWorktreesShown: boolean
  onToggleWorktrees: () => void
  onPick: (dir: string) => void
  /** Opens the system's folder dialog. */
  onBrowse: () => void
}

/** Menu content: the working folder, a path field, recent folders and git worktrees. */
export function DirMenu(props: Props) {
  const { workingDir, areWorktreesShown, onToggleWorktrees, onPick, onBrowse } = props
  const { formatMessage } = useIntl()
  const { recent, worktrees } = useRecentDirs(workingDir)
  const browseLabel = formatMessage(messages.chooseDirectory)

  return (
    <>
      <Heading>{formatMessage(messages.currentDirectory)}</Heading>
      <DropdownMenuItem
        title={formatMessage(openInFileManager)}
        onSelect={() => hostBridge.openDirectoryInExplorer(workingDir)}
      >
        <DirectoryEntryRow dir={workingDir} icon={<Folder />} trailing={<Check />} />
      </DropdownMenuItem>
      <div className="flex shrink-0 gap-1 p-1">
        <PathField onEnter={onPick} />
        <DropdownMenuItem
          aria-label={browseLabel}
          title={browseLabel}
          onSelect={onBrowse}
          className="size-8 justify-center border border-border-primary p-0"
        >
          <FolderOpen />
        </DropdownMenuItem>
      </div>
      {recent.length > 0 && (
        <>
          <DropdownMenuSeparator />
          <Heading>
            {formatMessage(messages.recentDirectories)}
            <Count of={recent} />
          </Heading>
          <DirList
            testId="dir-switcher-recents"
            dirs={recent}
            icon={<Folder />}
            onPick={onPick}
            className="max-h-[186px]"
          />
        </>
      )}
      {worktrees.length > 0 && (
        <>
          <DropdownMenuSeparator />
          <DropdownMenuItem
            data-testid="dir-switcher-worktrees-toggle"
            aria-expanded={areWorktreesShown}
            onSelect={(event) => {
              event.preventDefault()
              onToggleWorktrees()
            }}
          >
            <GitBranch />
            {formatMessage(messages.gitWorktrees)}
            <Count of={worktrees} />
            <ChevronDown
              className={cn('transition-transform', areWorktreesShown && 'rotate-180')}
            />
          </DropdownMenuItem>
          {areWorktreesShown && (
            <DirList
              testId="dir-switcher-worktrees"
              dirs={worktrees}
              icon={<GitBranch />}
              onPick={onPick}
              className="max-h-[132px] pl-4"
            />
          )}
        </>
      )}
    </>
  )
}

interface DirListProps {
  testId: string
  dirs: readonly string[]
  icon: ReactNode
  onPick: (dir: string) => void
  className: string
}

const DirList = ({ testId, dirs, icon, onPick, className }: DirListProps) => (
  <div data-testid={testId} className={cn('thin-scrollbar shrink-0 overflow-y-auto', className)}>
    {dirs.map((dir) => (
      <DropdownMenuItem key={dir} onSelect={() => onPick(dir)}>
        <DirectoryEntryRow dir={dir} icon={icon} />
      </DropdownMenuItem>
    ))}
  </div>
)

const Heading = ({ children }: { children: ReactNode }) => (
  <p className="flex shrink-0 px-2 pt-1 text-text-secondary text-xs">{children}</p>
)

const Count = ({ of }: { of: readonly unknown[] }) => (
  <span className="ml-auto text-text-secondary text-xs tabular-nums">{of.length}</span>
)
