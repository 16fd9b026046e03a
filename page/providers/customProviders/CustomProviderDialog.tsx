/*
 * Shows the provider form in a dialog that stays open until its owner unmounts it. A request to
 * close the dialog goes through a question about unsaved changes, which depends on a flag set by
 * the form's edits.
 */
import { useRef } from 'react'
import { Dialog, DialogContent, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { useUnsavedQuestion } from '../../ui/useUnsavedQuestion'
import { CustomProviderForm, type CustomProviderFormProps } from './CustomProviderForm'

interface Props extends Omit<CustomProviderFormProps, 'onEdit'> {
  title: string
}

/** The form for a user-defined provider as a dialog. Asks before it discards changes. */
export function CustomProviderDialog({ title, ...form }: Props) {
  // A ref is enough, as nothing on screen depends on it.
  const isEdited = useRef(false)
  const { leave, question } = useUnsavedQuestion(() => isEdited.current, form.onCancel)
  return (
    <Dialog open onOpenChange={(open) => !open && leave()}>
      <DialogContent aria-describedby={undefined} className="flex max-h-[90dvh] flex-col">
        <DialogHeader>
          <DialogTitle>{title}</DialogTitle>
        </DialogHeader>
        <CustomProviderForm
          {...form}
          onEdit={() => {
            isEdited.current = true
          }}
        />
      </DialogContent>
      {question}
    </Dialog>
  )
}
