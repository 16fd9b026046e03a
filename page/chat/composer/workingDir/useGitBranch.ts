import { useCallback, useEffect, useRef, useState } from 'react'

/** The branch that a folder is on, or the commit; undefined outside of a repository. */
export function useGitBranch(dir: string) {
  const [branch, setBranch] = useState<string>()
  const newest = useRef(0)
  const readBranch = useCallback(async () => {
    const reading = ++newest.current
    const info = await hostBridge.getGitBranchInfo(dir).catch(() => undefined)
    if (info !== undefined && reading === newest.current) setBranch(info?.branch)
  }, [dir])

  useEffect(() => {
    void readBranch()
    // It may have been switched in a terminal meanwhile.
    window.addEventListener('focus', readBranch)
    return () => window.removeEventListener('focus', readBranch)
  }, [readBranch])
  return { branch, readBranch }
}
