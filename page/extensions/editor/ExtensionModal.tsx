import { type RefObject, useState } from 'react'
import type { ExtensionFormState } from '../../core/extensions/extensionForm'
import { useKeptState } from '../../core/hooks/useKeptState'
import { Dialog, DialogContent } from '../../ui/Dialog'
import { useUnsavedQuestion } from '../../ui/useUnsavedQuestion'
import { ExtensionForm } from './ExtensionForm'
import { ExtensionRemoval } from './ExtensionRemoval'
import { type ExtensionDraft, toDraft } from './extensionDraft'
import { hasUnsavedExtensionChanges } from './hasUnsavedExtensionChanges'
import { extensionModalMessages as messages } from './messages'

interface Props {
  title: string
  initialData: ExtensionFormState
  submitLabel: string
  modalType: 'add' | 'edit'
  /** Keeps unsaved input, so that the dialog can be restored after it was unmounted. */
  draft?: RefObject<ExtensionDraft | null>
  onClose: () => void
  /** Saves the extension. On rejection the dialog stays open and shows the error. */
  onSubmit: (form: ExtensionFormState) => Promise<void>
  /** Deletes the extension. On rejection the dialog stays open and shows the error. */
  onDelete?: (name: string) => Promise<void>
}

/** Dialog that edits an extension. Open while mounted. */
export function ExtensionModal(props: Props) {
  const { initialData, draft: kept, onClose, onSubmit, onDelete, ...form } = props
  const [initial] = useState(() => toDraft(initialData))
  const [draft, setDraft] = useKeptState(kept, initial)
  const [isDeleting, setIsDeleting] = useState(false)
  const { leave, question } = useUnsavedQuestion(
    () => hasUnsavedExtensionChanges(initial, draft),
    onClose,
    { message: messages.unsavedChangesMessage, outlivesScreen: kept !== undefined },
  )

  return (
    <Dialog open onOpenChange={(open) => !open && leave()}>
      <DialogContent
        aria-describedby={undefined}
        className="flex max-h-[90dvh] flex-col sm:max-w-[600px]"
      >
        {isDeleting && onDelete ? (
          <ExtensionRemoval
            name={initial.name}
            onCancel={() => setIsDeleting(false)}
            onConfirm={async () => {
              await onDelete(initial.name)
              onClose()
            }}
          />
        ) : (
          <ExtensionForm
            {...form}
            draft={draft}
            onChange={(change) => setDraft((last) => ({ ...last, ...change }))}
            onCancel={leave}
            onRemove={onDelete && (() => setIsDeleting(true))}
            onSubmit={async (saved) => {
              await onSubmit(saved)
              onClose()
            }}
          />
        )}
      </DialogContent>
      {question}
    </Dialog>
  )
}
