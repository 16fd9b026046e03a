import { groupBy } from '../../../core/groupBy'
import { compareActivity, lastActivityOf } from '../../../core/session/lastActivity'
import { isWatchSessionName, watchTitle } from '../../../core/session/watchSessionName'
import type { NavSession } from './navSession'

export interface SessionGroup {
  /** Key of the group: a folder, or a key of `specialLabels`. */
  path: string
  label: string
  /** Newest first. */
  sessions: NavSession[]
  lastActivityAt: string
}

/** Groups that aren't folders. Their keys begin with a character that no path contains. */
const specialLabels: Partial<Record<string, string>> = {
  '\0vorra': watchTitle,
  '\0wechat': 'WeChat',
  '\0cli': 'QEM-CLI',
}

function groupKey({ name, sessionType, workingDir }: NavSession) {
  if (isWatchSessionName(name)) return '\0vorra'
  if (sessionType === 'gateway') return '\0wechat'
  if (sessionType === 'cli') return '\0cli'
  const folder = workingDir.trim()
  return folder.replace(/[/\\]+$/, '') || folder
}

const namesIn = (path: string) => path.split(/[/\\]+/).filter(Boolean)

const folderLabel = (path: string, names: number) =>
  namesIn(path).slice(-names).join('/') || path || 'Unknown'

/** Groups sessions by project, the most recently used project first. */
export function groupSessionsByProject(sessions: readonly NavSession[]): SessionGroup[] {
  const groups = [...groupBy(sessions, groupKey)].map(([path, members]) => {
    const sorted = members.toSorted(compareActivity)
    const [newest] = sorted
    return {
      path,
      label: specialLabels[path] ?? folderLabel(path, 1),
      sessions: sorted,
      lastActivityAt: newest ? lastActivityOf(newest) : '',
    }
  })
  const sameLabel = groupBy(groups, ({ label }) => label)
  return groups
    .map((group) => {
      const isUnique = sameLabel.get(group.label)?.length === 1
      return isUnique || specialLabels[group.path]
        ? group
        : { ...group, label: folderLabel(group.path, 2) }
    })
    .sort((a, b) =>
      compareActivity({ updatedAt: a.lastActivityAt }, { updatedAt: b.lastActivityAt }),
    )
}
