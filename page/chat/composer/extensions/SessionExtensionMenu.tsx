import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import {
  addSessionExtension,
  removeSessionExtension,
} from '../../../core/extensions/sessionExtensions'
import { ExtensionSelectionMenu } from './ExtensionSelectionMenu'
import type { ExtensionToggleItem } from './extensionToggleItem'
import { mergeSessionExtensions } from './mergeSessionExtensions'
import { bottomMenuExtensionSelectionMessages as messages } from './messages'
import { useDelayedSort } from './useDelayedSort'
import { useSessionExtensions } from './useSessionExtensions'

/** Menu that loads extensions into a running session and unloads them. */
export function SessionExtensionMenu({ sessionId }: { sessionId: string }) {
  const { formatMessage } = useIntl()
  const { extensionsList } = useConfig()
  const { extensions: loaded, reload } = useSessionExtensions(sessionId)
  const { togglingNames, isSortPending, toggle } = useDelayedSort(reload)
  const extensions = useMemo(
    () => loaded && mergeSessionExtensions(extensionsList, loaded),
    [extensionsList, loaded],
  )

  const change = (extension: ExtensionToggleItem) =>
    extension.extensionKey
      ? removeSessionExtension(extension.extensionKey, extension.name, sessionId, true)
      : addSessionExtension(extension, sessionId, true)

  return (
    <ExtensionSelectionMenu
      extensions={extensions}
      description={formatMessage(messages.extensionsForThisSession)}
      togglingNames={togglingNames}
      isSortPending={isSortPending}
      onToggle={(extension) => toggle(extension.name, () => change(extension))}
    />
  )
}
