import { useIntl } from 'react-intl'
import { useConfig } from '../core/config/ConfigProvider'
import { type ConfiguredExtension, normalizeExtensionKey } from '../core/extensions/extensionConfig'
import { extensionInstallModalMessages as messages } from './install/messages'

const isSame = (one: ConfiguredExtension, other?: ConfiguredExtension) =>
  one.name === other?.name && one.configKey === other.configKey

/**
 * Looks for the extension that one of this name would replace, among those that other windows and
 * the agent have added too.
 */
export function useNamesake() {
  const { getExtensions } = useConfig()
  return async (name: string, apartFrom?: ConfiguredExtension) =>
    (await getExtensions(true)).find(
      (extension) =>
        normalizeExtensionKey(extension.name) === normalizeExtensionKey(name) &&
        !isSame(extension, apartFrom),
    )
}

/** Rejects when an extension of this name would replace another one. */
export function useNameCheck() {
  const { formatMessage } = useIntl()
  const findNamesake = useNamesake()
  return async (wantedName: string, apartFrom?: ConfiguredExtension) => {
    const namesake = await findNamesake(wantedName, apartFrom)
    if (!namesake) return
    throw new Error(formatMessage(messages.alreadyInstalledTitle, { name: namesake.name }))
  }
}
