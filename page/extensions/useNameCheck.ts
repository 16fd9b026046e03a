import { useIntl } from 'react-intl'
import { useConfig } from '../core/config/ConfigProvider'
import { type ConfiguredExtension, normalizeExtensionKey } from '../core/extensions/extensionConfig'
import { extensionInstallModalMessages as messages } from './install/messages'

export const isSameExtension = (one: ConfiguredExtension, other?: ConfiguredExtension) =>
  one.name === other?.name && one.configKey === other.configKey

/**
 * Returns a search for an extension that has this name already and would be overwritten. The search
 * reloads the list, since other windows and the agent can add extensions too.
 */
export function useNamesake() {
  const { getExtensions } = useConfig()
  return async (name: string, except?: ConfiguredExtension) =>
    (await getExtensions(true)).find(
      (extension) =>
        normalizeExtensionKey(extension.name) === normalizeExtensionKey(name) &&
        !isSameExtension(extension, except),
    )
}

/** Returns a check that rejects when another extension already has this name. */
export function useNameCheck() {
  const { formatMessage } = useIntl()
  const findNamesake = useNamesake()
  return async (wantedName: string, except?: ConfiguredExtension) => {
    const namesake = await findNamesake(wantedName, except)
    if (!namesake) return
    throw new Error(formatMessage(messages.alreadyInstalledTitle, { name: namesake.name }))
  }
}
