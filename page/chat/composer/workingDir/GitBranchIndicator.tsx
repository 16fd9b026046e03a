import { GitBranch } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { DropdownMenu, DropdownMenuTrigger } from '../../../ui/DropdownMenu'
import { FieldMenuContent } from '../../../ui/FieldMenu'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { BranchMenu } from './BranchMenu'
import { gitBranchIndicatorMessages as messages } from './messages'
import { refreshBranches, useGitBranch } from './useGitBranch'

interface Props {
  /** The working folder. */
  dir: string
  className?: string
}

/** Shows and switches the branch of a folder in a git repository. */
export function GitBranchIndicator(props: Props) {
  // The key discards the state when the folder changes.
  return <BranchSwitcher key={props.dir} {...props} />
}

function BranchSwitcher({ dir, className }: Props) {
  const { formatMessage } = useIntl()
  const branch = useGitBranch(dir)
  const [isOpen, setIsOpen] = useState(false)
  const [isSwitching, setIsSwitching] = useState(false)
  if (!branch) return null

  async function switchTo(wanted: string) {
    setIsSwitching(true)
    const answer = await hostBridge
      .switchGitBranch(dir, wanted)
      .catch((error: unknown) => ({ success: false, error: getErrorMessage(error) }))
    if (!answer.success) {
      showErrorToast({
        title: formatMessage(messages.failedToSwitch, { branch: wanted }),
        msg: answer.error || formatMessage(messages.uncommittedChanges),
      })
    }
    await refreshBranches()
    setIsSwitching(false)
  }

  function changeOpen(open: boolean) {
    if (open) void refreshBranches()
    setIsOpen(open && !isSwitching)
  }

  return (
    <DropdownMenu open={isOpen} onOpenChange={changeOpen}>
      <DropdownMenuTrigger asChild>
        <Button
          variant="ghost"
          size="sm"
          shape="tight"
          title={branch}
          aria-disabled={isSwitching}
          className={cn('text-text-secondary aria-disabled:opacity-50', className)}
        >
          <GitBranch />
          <span className="max-w-[100px] truncate">{branch}</span>
        </Button>
      </DropdownMenuTrigger>
      <FieldMenuContent align="end" className="w-64">
        <BranchMenu
          dir={dir}
          currentBranch={branch}
          onPick={(wanted) => {
            if (wanted !== branch) void switchTo(wanted)
          }}
        />
      </FieldMenuContent>
    </DropdownMenu>
  )
}
