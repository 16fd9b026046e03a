import { type FormEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { parseRecipeDeeplink } from '../../../core/recipes/recipeLinks'
import { parseRecipe, saveRecipe } from '../../../core/recipes/recipes'
import { Button } from '../../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  focusFirstField,
} from '../../../ui/Dialog'
import { TextAreaField } from '../../../ui/TextField'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { showSaveOutcome } from '../showSaveOutcome'
import { findImportFaults } from './findImportFaults'
import { importRecipeFormMessages as messages } from './messages'
import { RecipeFileField } from './RecipeFileField'

interface Props {
  isOpen: boolean
  onClose: () => void
  onSuccess: () => void
}

/** Imports a recipe from a link or a file. */
export function ImportRecipeModal({ isOpen, onClose, onSuccess }: Props) {
  const { formatMessage } = useIntl()
  const [deeplink, setDeeplink] = useState('')
  const [file, setFile] = useState<File>()
  const [showsFaults, setShowsFaults] = useState(false)
  const [isImporting, setIsImporting] = useState(false)
  const chosen = useRef<File>(undefined)
  const faults = findImportFaults({ deeplink, file })
  const shownFaults = showsFaults ? faults : {}

  function reset() {
    setDeeplink('')
    setFile(undefined)
    setShowsFaults(false)
  }
  function cancel() {
    reset()
    onClose()
  }

  /** Reports an invalid file as soon as it is chosen. The import reads the file again. */
  async function chooseFile(file?: File) {
    chosen.current = file
    setFile(file)
    setShowsFaults(true)
    if (!file || findImportFaults({ deeplink, file }).file) return
    try {
      await parseRecipe(await file.text())
    } catch (error) {
      if (chosen.current === file)
        showErrorToast({
          title: 'Invalid Recipe File',
          msg: getErrorMessage(error, 'Unknown error'),
        })
    }
  }

  async function importRecipe(event: FormEvent) {
    event.preventDefault()
    setShowsFaults(true)
    if (isImporting || faults.deeplink || faults.file) return
    setIsImporting(true)
    try {
      const recipe =
        deeplink.trim() || !file
          ? await parseRecipeDeeplink(deeplink)
          : await parseRecipe(await file.text())
      if (!recipe) throw new Error('Invalid deeplink or recipe format')
      await saveRecipe(recipe)
      reset()
      onClose()
      onSuccess()
      showSaveOutcome({ title: recipe.title.trim(), msg: 'Recipe imported successfully' })
    } catch (error) {
      console.error('Failed to import recipe:', error)
      const reason = getErrorMessage(error, 'Unknown error')
      showSaveOutcome({
        title: 'Import Failed',
        msg: `Failed to import recipe: ${reason}`,
        traceback: reason,
      })
    } finally {
      setIsImporting(false)
    }
  }

  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && !isImporting && onClose()}>
      <DialogContent
        aria-describedby={undefined}
        onOpenAutoFocus={focusFirstField}
        className="thin-scrollbar max-h-[94dvh] overflow-y-auto"
      >
        <DialogHeader>
          <DialogTitle>{formatMessage(messages.importRecipeTitle)}</DialogTitle>
        </DialogHeader>
        <form noValidate onSubmit={importRecipe} className="flex flex-col gap-4">
          <TextAreaField
            label={formatMessage(messages.recipeDeeplinkLabel)}
            placeholder={formatMessage(messages.deeplinkPlaceholder)}
            hint={messages.deeplinkHint}
            fault={shownFaults.deeplink}
            disabled={file !== undefined}
            readOnly={isImporting}
            spellCheck={false}
            value={deeplink}
            onChange={(text) => {
              setDeeplink(text)
              setShowsFaults(true)
            }}
          />
          <div className="flex items-center gap-3 text-text-quiet text-xs">
            <hr className="flex-1 border-border-primary" />
            {formatMessage(messages.or)}
            <hr className="flex-1 border-border-primary" />
          </div>
          <RecipeFileField
            file={file}
            fault={shownFaults.file}
            disabled={isImporting || deeplink.trim() !== ''}
            onChange={chooseFile}
          />
          <p className="text-text-quiet text-xs">{formatMessage(messages.reviewWarning)}</p>
          <DialogFooter>
            <Button variant="outline" disabled={isImporting} onClick={cancel}>
              {formatMessage(messages.cancel)}
            </Button>
            <Button
              type="submit"
              disabled={isImporting || Boolean(shownFaults.deeplink || shownFaults.file)}
            >
              {formatMessage(isImporting ? messages.importing : messages.importRecipeButton)}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
