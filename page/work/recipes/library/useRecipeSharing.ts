/*
 * Turns a recipe into a link or YAML and hands it to the clipboard or a file. Each action catches
 * its own errors, logs the details to the console and shows a general message in a toast, so
 * callers need not handle a rejection. Success toasts come after the awaited write, so they do not
 * appear if it fails.
 */
import { useIntl } from 'react-intl'
import type { Recipe } from '../../../../protocol/records/recipes'
import { isTooLongForWindows, recipeToDeeplink } from '../../../core/recipes/recipeLinks'
import { recipeToYaml } from '../../../core/recipes/recipes'
import { saveTextFile } from '../../../core/saveTextFile'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
import { importRecipeFormMessages } from '../import/messages'
import { exportFileName } from './exportFileName'
import { recipesViewMessages as messages } from './messages'

/**
 * Returns the YAML as text for both the clipboard and the file export, without writing anything
 * itself.
 */
async function writeYaml(recipe: Recipe): Promise<string> {
  const yaml = await recipeToYaml(recipe)
  // Empty output counts as a failure. Otherwise the user would get an empty clipboard or file
  // along with a success message.
  if (!yaml) throw new Error('No YAML data returned from API')
  return yaml
}

/** Ways to share a recipe: as a link, as YAML text or as a file. */
export function useRecipeSharing() {
  const { formatMessage } = useIntl()

  async function copyDeeplink(recipe: Recipe) {
    try {
      const link = await recipeToDeeplink(recipe)
      await hostBridge.writeClipboardText(link)
      // Only picks the message. The link has been copied by now, and a long one is still a
      // success, but with a different text.
      const isLong = isTooLongForWindows(link)
      showSuccessToast({
        title: formatMessage(messages.deeplinkCopiedTitle),
        msg: formatMessage(
          isLong ? importRecipeFormMessages.longDeeplink : messages.deeplinkCopiedMsg,
        ),
      })
    } catch (error) {
      console.error('Failed to copy deeplink:', error)
      showErrorToast({
        title: formatMessage(messages.copyFailedTitle),
        msg: formatMessage(messages.copyDeeplinkFailedMsg),
      })
    }
  }

  async function copyYaml(recipe: Recipe) {
    try {
      // The YAML is made first, so a failed conversion leaves the clipboard as it was.
      await hostBridge.writeClipboardText(await writeYaml(recipe))
      showSuccessToast({
        title: formatMessage(messages.yamlCopiedTitle),
        msg: formatMessage(messages.yamlCopiedMsg),
      })
    } catch (error) {
      console.error('Failed to copy YAML:', error)
      showErrorToast({
        title: formatMessage(messages.copyFailedTitle),
        msg: formatMessage(messages.copyYamlFailedMsg),
      })
    }
  }

  async function exportToFile(recipe: Recipe) {
    try {
      const yaml = await writeYaml(recipe)
      // The suggested name comes from the title: "Daily Report!" becomes "daily-report.yaml", and
      // a title without any a to z or digit becomes "recipe.yaml".
      const filePath = await saveTextFile(yaml, {
        title: formatMessage(messages.exportRecipeDialogTitle),
        defaultPath: exportFileName(recipe.title),
        filters: [
          { name: formatMessage(messages.yamlFiles), extensions: ['yaml', 'yml'] },
          { name: formatMessage(messages.allFiles), extensions: ['*'] },
        ],
      })
      // Without a path there is no file to report, so this ends with neither a success nor an
      // error toast.
      if (!filePath) return
      showSuccessToast({
        title: formatMessage(messages.recipeExportedTitle),
        msg: formatMessage(messages.recipeExportedMsg, { filePath }),
      })
    } catch (error) {
      console.error('Failed to export recipe:', error)
      showErrorToast({
        title: formatMessage(messages.exportFailedTitle),
        msg: formatMessage(messages.exportFailedMsg),
      })
    }
  }

  return { copyDeeplink, copyYaml, exportToFile }
}
