import { useRef } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { upsertConfig } from '../../core/config/configValues'
import { getErrorMessage } from '../../core/errors'
import { addExtensionAsDefault } from '../../core/extensions/changeDefaultExtensions'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import {
  type ExtensionFormState,
  formStateToExtensionConfig,
} from '../../core/extensions/extensionForm'
import { findSharedSecrets } from '../../core/extensions/findSharedSecrets'
import { listProviders } from '../../core/providers/providers'
import { changedMeanwhile } from '../../ui/messages'
import { groupedExtensionLoadingToastMessages } from '../../ui/toasts/messages'
import { isSameExtension, useNameCheck } from '../useNameCheck'

/** The save would replace something. Saving again confirms it. */
class ReplacementError extends Error {}

/** Stores the edited variables. The backend keeps all secrets together, by name. */
async function storeSecrets({ envVars }: ExtensionFormState) {
  const edited = envVars.filter(({ key, isEdited }) => key && isEdited)
  const values = new Map(edited.map(({ key, value }) => [key, value]))
  await Promise.all([...values].map(([key, value]) => upsertConfig(key, value, true)))
}

const contentOf = (extension?: ConfiguredExtension) =>
  JSON.stringify({ ...extension, enabled: undefined })

/** Saves an extension: first its secrets, then its configuration, which refers to them by name. */
export function useExtensionSave() {
  const intl = useIntl()
  const { addExtension, getExtensions, replaceExtension } = useConfig()
  const checkName = useNameCheck()
  /** Last warning shown. Saving again with the same warning confirms it. */
  const warning = useRef<string>(undefined)

  return async (form: ExtensionFormState, old?: ConfiguredExtension): Promise<void> => {
    const extensionConfig = formStateToExtensionConfig(form)
    try {
      await checkName(form.name, old)
      const isOld = (extension: ConfiguredExtension) => isSameExtension(extension, old)
      const extensions = await getExtensions()
      const current = extensions.find(isOld)
      const shared = findSharedSecrets(
        form.envVars.filter(({ isEdited }) => isEdited).map(({ key }) => key),
        await listProviders(),
        extensions.filter((extension) => !isOld(extension)),
        intl,
      )
      // The agent or another window may have changed it since the editor was opened.
      const isChanged = old && contentOf(current) !== contentOf(old)
      const warnings = [isChanged && intl.formatMessage(changedMeanwhile), shared?.warning]
      const text = warnings.filter(Boolean).join('\n')
      if (text && text !== warning.current) {
        warning.current = text
        throw new ReplacementError(text)
      }
      await storeSecrets(form)
      // Keeps the enabled state, which another window may have changed meanwhile.
      const enabled = current?.enabled ?? form.enabled
      if (old) await replaceExtension(old, extensionConfig, enabled)
      else await addExtensionAsDefault({ extensionConfig, addToConfig: addExtension })
    } catch (error) {
      if (error instanceof ReplacementError) throw error
      console.error('Failed to save extension:', error)
      const { failedToAddExtension } = groupedExtensionLoadingToastMessages
      throw new Error(`${intl.formatMessage(failedToAddExtension)}\n${getErrorMessage(error)}`, {
        cause: error,
      })
    }
  }
}
