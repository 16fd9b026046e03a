import { Check } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { DropdownMenuItem, DropdownMenuSeparator } from '../../../ui/DropdownMenu'
import { MenuSearchField } from '../../../ui/FieldMenu'
import { gitBranchIndicatorMessages as messages } from './messages'

interface Props {
  dir: string
  currentBranch: string
  onPick: (branch: string) => void
}

/** Searchable list of a repository's branches. */
export function BranchMenu({ dir, currentBranch, onPick }: Props) {
  const { formatMessage } = useIntl()
  const [search, setSearch] = useState('')
  const [branches, setBranches] = useState<readonly string[]>()
  useEffect(() => {
    hostBridge.listGitBranches(dir).then(setBranches, () => {})
  }, [dir])
  const found = branches?.filter((name) => name.toLowerCase().includes(search.toLowerCase()))

  return (
    <>
      <div className="thin-scrollbar max-h-52 shrink-0 overflow-y-auto">
        {found?.map((branch) => (
          <DropdownMenuItem
            key={branch}
            aria-current={branch === currentBranch}
            onSelect={() => onPick(branch)}
          >
            <span title={branch} className="min-w-0 flex-1 truncate">
              {branch}
            </span>
            {branch === currentBranch && <Check />}
          </DropdownMenuItem>
        ))}
        {found?.length === 0 && (
          <p className="px-2 py-1.5 text-sm text-text-secondary">
            {formatMessage(messages.noBranchesFound)}
          </p>
        )}
      </div>
      <DropdownMenuSeparator />
      <MenuSearchField
        label={formatMessage(messages.searchBranches)}
        value={search}
        onChange={setSearch}
      />
    </>
  )
}
