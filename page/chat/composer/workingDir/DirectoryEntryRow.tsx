import type { ReactNode } from 'react'
import { splitDirForDisplay } from './dirPath'

interface Props {
  dir: string
  icon: ReactNode
  trailing?: ReactNode
}

export function DirectoryEntryRow({ dir, icon, trailing }: Props) {
  const { name, parent } = splitDirForDisplay(dir)
  return (
    <>
      {icon}
      <span className="max-w-[60%] shrink-0 truncate">{name}</span>
      <span title={dir} className="min-w-0 flex-1 truncate text-text-secondary text-xs">
        {parent}
      </span>
      {trailing}
    </>
  )
}
