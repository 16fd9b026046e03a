import { groupBy } from '../../../core/groupBy'
import { compareActivity, lastActivityOf } from '../../../core/session/lastActivity'
import { isWatchSessionName, watchTitle } from '../../../core/session/watchSessionName'
import type { NavSession } from './navSession'

export interface SessionGroup {
  /** What keeps groups apart: a folder, or one of the names below. */
  path: string
  label: string
  /** The newest first. */
  sessions: NavSession[]
  lastActivityAt: string
}

/** Groups that are no folder. No path has the character that their keys begin with. */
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

/** The sessions of each project together, with the project in use first. */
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
