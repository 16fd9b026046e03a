import { useEffect, useState } from 'react'

/** Of every composer in the window: several chats may work in one repository. */
const readers = new Set<() => Promise<void>>()

/** To be called when a branch may have been switched. */
export async function readBranches(): Promise<void> {
  await Promise.all([...readers].map((read) => read()))
}

/** The branch that a folder is on, or the commit; undefined outside of a repository. */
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
    // It may have been switched in a terminal meanwhile.
    window.addEventListener('focus', read)
    return () => {
      newest = 0
      readers.delete(read)
      window.removeEventListener('focus', read)
    }
  }, [dir])
  return branch
}
