/*
 * Lets the user choose an existing recipe file, by typing or browsing, and set how it is used as a
 * sub-recipe. The inner component is mounted only while the dialog is open, so each opening starts
 * with a fresh draft made from the given entry. On submit the draft becomes an entry, and the
 * dialog closes only if onSave accepts it.
 */
import { FolderOpen } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { SubRecipe } from '../../../../protocol/records/recipes'
import { isFilled } from '../../../core/isFilled'
import { Button } from '../../../ui/Button'
import { TextAreaField, TextField } from '../../../ui/TextField'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { useUnsavedQuestion } from '../../../ui/useUnsavedQuestion'
import { subRecipeModalMessages as messages } from './messages'
import { SubRecipeDialogLayout } from './SubRecipeDialogLayout'
import { requiredForExisting, toDraft, toSubRecipe } from './subRecipeDraft'

interface Props {
  isOpen: boolean
  onClose: () => void
  /** Returns false to keep the dialog open, as when the name is taken. */
  onSave: (subRecipe: SubRecipe) => boolean
  /** Entry to edit; undefined to add a new one. */
  subRecipe?: SubRecipe
}

/** Adds a recipe file as a sub-recipe, or edits such an entry. */
export const SubRecipeModal = ({ isOpen, ...modal }: Props) => isOpen && <OpenModal {...modal} />

function OpenModal({ onClose, onSave, subRecipe }: Omit<Props, 'isOpen'>) {
  const { formatMessage } = useIntl()
  // Kept as state so that it stays fixed while the dialog is open: it is the baseline for finding
  // unsaved changes. The path falls back to '' to keep its input controlled from the start.
  const [initial] = useState(() => ({ ...toDraft(subRecipe), path: subRecipe?.path ?? '' }))
  const [draft, setDraft] = useState(initial)
  const change = (changed: Partial<typeof draft>) => setDraft((now) => ({ ...now, ...changed }))
  const canSubmit = requiredForExisting.every((field) => isFilled(draft[field]))
  // Compares contents, so a letter typed and deleted again counts as no change.
  const { leave, question } = useUnsavedQuestion(
    () => JSON.stringify(draft) !== JSON.stringify(initial),
    onClose,
  )

  async function browse() {
    try {
      const path = await hostBridge.selectFileOrDirectory()
      // Without a chosen path the draft keeps the one it had.
      if (!path) return
      // The picker can return a directory too, so the ending is tested: 'scan.yml' and 'scan.yaml'
      // pass, 'scan' and 'scan.json' bring up the error.
      if (/\.ya?ml$/.test(path)) return change({ path })
      showErrorToast({
        title: formatMessage(messages.invalidFile),
        msg: formatMessage(messages.invalidFileMsg),
      })
    } catch (error) {
      console.error('Failed to browse for file:', error)
    }
  }
  function submit() {
    // The old entry is spread first, so that properties which the draft doesn't supply survive an
    // edit. When adding, it is undefined and contributes nothing.
    if (canSubmit && onSave({ ...subRecipe, ...toSubRecipe(draft, draft.path.trim()) })) onClose()
  }

  return (
    <>
      <SubRecipeDialogLayout
        title={subRecipe ? messages.configureTitle : messages.addTitle}
        texts={messages}
        draft={draft}
        onChange={change}
        onCancel={onClose}
        onDismiss={leave}
        onSubmit={submit}
        submitButton={
          <Button type="submit" disabled={!canSubmit}>
            {formatMessage(subRecipe ? messages.apply : messages.addTitle)}
          </Button>
        }
      >
        <TextField
          required
          label={formatMessage(messages.pathLabel)}
          action={
            <Button variant="outline" size="xs" onClick={browse}>
              <FolderOpen />
              {formatMessage(messages.browse)}
            </Button>
          }
          placeholder={formatMessage(messages.pathPlaceholder)}
          hint={messages.pathHint}
          value={draft.path}
          onChange={(path) => change({ path })}
        />
        <TextAreaField
          label={formatMessage(messages.descriptionLabel)}
          placeholder={formatMessage(messages.descriptionPlaceholder)}
          value={draft.description}
          onChange={(description) => change({ description })}
        />
      </SubRecipeDialogLayout>
      {question}
    </>
  )
}
