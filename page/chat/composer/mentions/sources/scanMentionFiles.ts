import type { MentionItem } from '../mentionItem'
import { chooseNames, isFileName, isPriorityName } from './scannedNames'

const mostListings = 100
const mostResults = 500
/** Of one folder. */
const mostNames = 2000
/** The root is level 0. Folders where people keep their work are followed one level further. */
const deepestLevel = 4

function getUsersFolder(): string {
  if (hostBridge.platform === 'win32') return 'C:\\Users'
  return hostBridge.platform === 'linux' ? '/home' : '/Users'
}

async function listNames(folder: string): Promise<string[]> {
  try {
    return await hostBridge.listFiles(folder, '', mostNames)
  } catch (error) {
    console.error(`Error scanning directory ${folder}:`, error)
    return []
  }
}

interface Folder {
  path: string
  names: readonly string[]
  /** Before the relative paths of what is in it. */
  prefix: string
  level: number
}

/** Finds folders and files to mention, as many as a short look at the folder gives. */
export async function scanMentionFiles(
  workingDir: string,
  signal: AbortSignal,
): Promise<MentionItem[]> {
  const found: MentionItem[] = []
  let remainingListings = mostListings - 1

  async function scan({ path, names, prefix, level }: Folder) {
    const folders: Folder[] = []
    for (const name of chooseNames(names, level)) {
      if (signal.aborted || found.length === mostResults) return
      const extra = `${path}/${name}`
      const relativePath = prefix + name
      if (isFileName(name)) {
        found.push({ itemType: 'File', name, extra, relativePath })
        continue
      }
      if (remainingListings === 0) continue
      remainingListings--
      const inside = await listNames(extra)
      // Without anything in it, it most likely is a file of a rarer kind.
      const itemType = inside.length > 0 ? 'Directory' : 'File'
      found.push({ itemType, name, extra, relativePath })
      if (level < deepestLevel + Number(isPriorityName(name)))
        folders.push({ path: extra, names: inside, prefix: `${relativePath}/`, level: level + 1 })
    }
    // Only now, or one large folder would use up the limits for those beside it.
    for (const folder of folders) await scan(folder)
  }

  const root = workingDir || getUsersFolder()
  await scan({
    path: root.replace(/\/+$/, ''),
    names: await listNames(root),
    prefix: '',
    level: 0,
  })
  return found
}
