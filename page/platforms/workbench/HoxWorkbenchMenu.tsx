/*
 * Shows the page links of one configured site, starting from the built-in menu and replacing it
 * once the host bridge returns sections with pages. The result is stored under the address and
 * secret it was fetched with, so a change of either falls back to the built-in menu until the new
 * fetch succeeds.
 */
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { normalizeExternalServerUrl } from '../../core/session/externalServerUrl'
import { hoxBuiltinMenu, toHoxWorkbenchGroups } from './hoxPages'
import { hoxWorkbenchMessages as messages } from './messages'
import { WorkbenchMenu, type WorkbenchPageGroup } from './WorkbenchMenu'

/** Links to the pages of the configured Hox site. */
export function HoxWorkbenchMenu({ url, secret }: { url: string; secret: string }) {
  const { formatMessage } = useIntl()
  const base = normalizeExternalServerUrl(url)
  const identity = `${base} ${secret}`
  const [remote, setRemote] = useState<{ identity: string; groups: WorkbenchPageGroup[] }>()

  useEffect(() => {
    if (!base) return
    let isLeft = false
    hostBridge.hoxFetchMenu({ url, secret }).then(
      (menu) => {
        // A refusal counts as an empty menu, so it doesn't replace what is shown.
        const groups = menu.ok ? toHoxWorkbenchGroups(menu.sections) : []
        if (!isLeft && groups.length > 0) setRemote({ identity, groups })
      },
      (error) => console.warn('The menu of the HOX site could not be read:', error),
    )
    return () => {
      isLeft = true
    }
  }, [base, url, secret, identity])

  // Has to come after the hooks, which React needs to run in the same order on every render.
  if (!base) {
    return <p className="px-3 text-sm text-text-quiet">{formatMessage(messages.empty)}</p>
  }
  // Ignores a menu that was loaded for another site or user.
  const groups = remote?.identity === identity ? remote.groups : hoxBuiltinMenu
  return (
    <WorkbenchMenu
      messages={messages}
      owner={base.replace(/^https?:\/\//, '')}
      groups={groups}
      addressOf={({ path }) => base + path}
      showsAddresses
    />
  )
}
