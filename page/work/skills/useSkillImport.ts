/*
 * Lets the user pick a file, turns it into one or more skills in the backend and reports the
 * outcome as a toast. `importFile` drives the process, and `add` chooses between a JSON export and
 * Markdown by the file's extension. Errors from either path end up in the same failure toast.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { PickedFile } from '../../../bridge/records/files'
import { getErrorMessage } from '../../core/errors'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { skillsViewMessages as messages } from './messages'
import { parseSkillMarkdown } from './parseSkillMarkdown'
import { createSkill, importSkills } from './skillSources'

/** Imported skills can be used in every folder. */
const target = { scope: 'global' } as const

/** Imports a skill from a file that the user chooses. */
export function useSkillImport(onImported: () => Promise<void>) {
  const { formatMessage } = useIntl()
  const [isImporting, setIsImporting] = useState(false)

  /** Returns the skill's name. */
  async function add({ filePath, contents, error }: PickedFile): Promise<string> {
    // The picked file can carry an error instead of usable contents. Throwing hands it to the
    // `catch` in `importFile`.
    if (error) throw new Error(error)
    // An export may hold several skills, but only the first one's name is returned for the toast,
    // or an empty text if there is none.
    if (/\.json$/i.test(filePath)) return (await importSkills(contents, target))[0]?.name ?? ''
    const skill = parseSkillMarkdown(contents, filePath)
    // The name is empty only if the path gives none either, as with `/skill.md`.
    if (!skill.name || !skill.description) throw new Error(formatMessage(messages.invalidSkillMd))
    return (await createSkill(skill, target)).name
  }

  async function importFile() {
    setIsImporting(true)
    try {
      // If no file comes back, nothing is imported and no toast is shown.
      const file = await hostBridge.selectSkillFile()
      if (file) {
        // `add` is awaited while the argument is built, so the toast appears only after the
        // backend has accepted the skill.
        showSuccessToast({ title: formatMessage(messages.importSuccess), msg: await add(file) })
        await onImported()
      }
    } catch (error) {
      const title = formatMessage(messages.importFailed)
      showErrorToast({ title, msg: getErrorMessage(error, title) })
    }
    setIsImporting(false)
  }

  return { isImporting, importFile }
}
