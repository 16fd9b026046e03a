import { useEffect, useState } from 'react'

/** Refresh functions of all composers in the window, since several chats may share a repository. */
const readers = new Set<() => Promise<void>>()

/** Updates the branch in all composers. Call it after a branch may have been switched. */
export async function refreshBranches(): Promise<void> {
  await Promise.all([...readers].map((read) => read()))
}

/** Current branch of a folder, or the commit if detached; undefined outside of a repository. */
export function useGitBranch(dir: string): string | undefined {
  const [branch, setBranch] = useState<string>()
  useEffect(() => {
    let newest = 0
    async function read() {
      const reading = ++newest
      const info = await hostBridge.getGitBranchInfo(dir).catch(() => undefined)
      if (info !== undefined && reading === newest) setBranch(info?.branch)
    }
    void read()
    readers.add(read)
    // The user may have switched the branch in a terminal.
    window.addEventListener('focus', read)
    return () => {
      newest = 0
      readers.delete(read)
      window.removeEventListener('focus', read)
    }
  }, [dir])
  return branch
}
