/*
 * Shows the menu of workbench pages for one user, with the built-in groups at first and the
 * platform's own once the `workbench_menu` call yields at least one group. Loaded groups are
 * stored with the identity they were asked for, so each render can tell whether they still fit the
 * current props.
 */
import { useEffect, useState } from 'react'
import type { AqoUser } from '../../../bridge/records/aqo'
import { callAqoTool } from '../../core/aqo/callAqoTool'
import { aqoRoleLabel } from '../../core/aqo/displayName'
import { aqoWorkbenchPageGroups } from './aqoPages'
import { aqoWorkbenchMessages as messages } from './messages'
import { toAqoWorkbenchGroups } from './remoteAqoMenu'
import { WorkbenchMenu, type WorkbenchPageGroup } from './WorkbenchMenu'

/** Links to the pages of the Aqo platform: a built-in list until the platform has sent its own. */
export function AqoWorkbenchMenu({ user, server }: { user: AqoUser; server: string }) {
  const { id, role, status, duty } = user
  // Joined into one string so that a new `user` object with equal fields starts no second call.
  const identity = [server, id, role, status, duty].join('|')
  const isReviewed = status !== 'pending' && status !== 'rejected'
  const [remote, setRemote] = useState<{ identity: string; groups: WorkbenchPageGroup[] }>()

  useEffect(() => {
    if (!isReviewed) return
    let isLeft = false
    callAqoTool('workbench_menu').then(
      (answer) => {
        const groups = toAqoWorkbenchGroups(answer)
        // An empty menu, which is also what an answer that can't be parsed becomes, leaves the
        // shown one in place.
        if (!isLeft && groups.length > 0) setRemote({ identity, groups })
      },
      (error) => console.warn('The AQO workbench menu could not be read:', error),
    )
    return () => {
      isLeft = true
    }
  }, [identity, isReviewed])

  // Ignores a menu that was loaded for another user.
  const isOwn = isReviewed && remote?.identity === identity
  const groups = isOwn ? remote.groups : aqoWorkbenchPageGroups(user)
  return (
    <WorkbenchMenu
      messages={messages}
      owner={aqoRoleLabel(user)}
      groups={groups}
      addressOf={({ url, path }) => url ?? server.replace(/\/+$/, '') + path}
    />
  )
}
