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

/** The backend keeps one value for each name, whatever extension it is for. */
async function storeSecrets({ envVars }: ExtensionFormState) {
  const edited = envVars.filter(({ key, isEdited }) => key && isEdited)
  const values = new Map(edited.map(({ key, value }) => [key, value]))
  await Promise.all([...values].map(([key, value]) => upsertConfig(key, value, true)))
}

/** Saves what the editor holds: the secrets first, then the extension that only names them. */
export function useExtensionSave() {
  const { formatMessage } = useIntl()
  const { addExtension, replaceExtension } = useConfig()
  const checkName = useNameCheck()

  return async (form: ExtensionFormState, old?: ConfiguredExtension): Promise<void> => {
    const extensionConfig = formStateToExtensionConfig(form)
    try {
      await checkName(form.name, old)
      await storeSecrets(form)
      if (old) await replaceExtension(old, extensionConfig, form.enabled)
      else await addExtensionAsDefault({ extensionConfig, addToConfig: addExtension })
    } catch (error) {
      console.error('Failed to save extension:', error)
      const { failedToAddExtension } = groupedExtensionLoadingToastMessages
      throw new Error(`${formatMessage(failedToAddExtension)}\n${getErrorMessage(error)}`, {
        cause: error,
      })
    }
  }
}
