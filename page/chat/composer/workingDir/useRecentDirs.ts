import { useEffect, useState } from 'react'

interface RecentDirs {
  recent: readonly string[]
  worktrees: readonly string[]
}

const none: RecentDirs = { recent: [], worktrees: [] }
const shownRecent = 12

/** Recent folders and the repository's other worktrees, without the current folder. */
export function useRecentDirs(workingDir: string): RecentDirs {
  const [known, setKnown] = useState(none)
  useEffect(() => {
    let isCurrent = true
    const orNone = () => []
    setKnown(none)
    Promise.all([
      hostBridge.listRecentDirs().catch(orNone),
      hostBridge.listGitWorktreeDirs(workingDir).catch(orNone),
    ]).then(([recent, worktrees]) => {
      if (isCurrent) setKnown({ recent, worktrees })
    })
    return () => {
      isCurrent = false
    }
  }, [workingDir])
  const isOther = (dir: string) => dir !== '' && dir !== workingDir
  return {
    recent: known.recent.filter(isOther).slice(0, shownRecent),
    worktrees: known.worktrees.filter(isOther),
  }
}
