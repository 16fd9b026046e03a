import { useRef } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { upsertConfig } from '../../core/config/configValues'
import { getErrorMessage } from '../../core/errors'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { addExtensionAsDefault } from '../../core/extensions/extensionDefaults'
import {
  type ExtensionFormState,
  formStateToExtensionConfig,
} from '../../core/extensions/extensionForm'
import { groupedExtensionLoadingToastMessages } from '../../ui/toasts/messages'
import { useNameCheck } from '../useNamesake'
import { extensionModalMessages as messages } from './messages'

class SharedSecretsError extends Error {}

/** The backend keeps one value for each name, whatever extension it is for. */
async function storeSecrets({ envVars }: ExtensionFormState) {
  const edited = envVars.filter(({ key, isEdited }) => key && isEdited)
  const values = new Map(edited.map(({ key, value }) => [key, value]))
  await Promise.all([...values].map(([key, value]) => upsertConfig(key, value, true)))
}

/** Another extension whose secrets would get new values, with their names. */
function findSharedSecrets(
  { envVars }: ExtensionFormState,
  others: readonly ConfiguredExtension[],
): { extension: string; variables: string } | undefined {
  const edited = envVars.filter(({ isEdited }) => isEdited).map(({ key }) => key)
  for (const other of others) {
    const shared =
      ('env_keys' in other && other.env_keys?.filter((key) => edited.includes(key))) || []
    if (shared.length > 0) return { extension: other.name, variables: shared.join(', ') }
  }
  return undefined
}

/** Saves what the editor holds: the secrets first, then the extension that only names them. */
export function useExtensionSave() {
  const { formatMessage } = useIntl()
  const { addExtension, getExtensions, replaceExtension } = useConfig()
  const checkName = useNameCheck()
  /** What the user has been warned of. Saving again accepts it. */
  const warning = useRef<string>(undefined)

  return async (form: ExtensionFormState, old?: ConfiguredExtension): Promise<void> => {
    const extensionConfig = formStateToExtensionConfig(form)
    try {
      await checkName(form.name, old)
      const isOld = ({ name, configKey }: ConfiguredExtension) =>
        name === old?.name && configKey === old.configKey
      const extensions = await getExtensions()
      const shared = findSharedSecrets(
        form,
        extensions.filter((extension) => !isOld(extension)),
      )
      const text = shared && formatMessage(messages.sharedVariables, shared)
      if (text && text !== warning.current) {
        warning.current = text
        throw new SharedSecretsError(text)
      }
      await storeSecrets(form)
      // Another window may have switched it meanwhile.
      const enabled = extensions.find(isOld)?.enabled ?? form.enabled
      if (old) await replaceExtension(old, extensionConfig, enabled)
      else await addExtensionAsDefault({ extensionConfig, addToConfig: addExtension })
    } catch (error) {
      if (error instanceof SharedSecretsError) throw error
      console.error('Failed to save extension:', error)
      const { failedToAddExtension } = groupedExtensionLoadingToastMessages
      throw new Error(`${formatMessage(failedToAddExtension)}\n${getErrorMessage(error)}`, {
        cause: error,
      })
    }
  }
}
