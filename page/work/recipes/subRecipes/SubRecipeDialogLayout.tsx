/*
 * Draws the frame that the two sub-recipe dialogs share: header, name, sequential option,
 * pre-configured values and footer. It keeps no draft: a field reports just its changed part
 * through onChange, and the caller merges that into its own state. Fields that only one dialog has
 * come in as children, between the name and the checkbox.
 */
import type { FormEvent, ReactNode } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { CheckboxField } from '../../../ui/CheckboxField'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  focusFirstField,
} from '../../../ui/Dialog'
import { ScrollingFields } from '../../../ui/ScrollingFields'
import { TextField } from '../../../ui/TextField'
import { Heading } from '../editor/fields/Heading'
import { KeyValueEditor } from './KeyValueEditor'
import type { SubRecipeDraft } from './subRecipeDraft'

interface Props {
  title: MessageDescriptor
  /** Texts that differ between the two dialogs. */
  texts: Record<
    | 'subtitle'
    | 'closeModal'
    | 'nameLabel'
    | 'namePlaceholder'
    | 'nameHint'
    | 'sequentialLabel'
    | 'sequentialHint'
    | 'preconfiguredValues'
    | 'preconfiguredValuesHint'
    | 'cancel',
    MessageDescriptor
  >
  /**
   * Callers pass drafts with further fields of their own. Since changes are partial, those fields
   * stay untouched by the ones drawn here.
   */
  draft: SubRecipeDraft
  onChange: (change: Partial<SubRecipeDraft>) => void
  /** Fields below the name. */
  children: ReactNode
  /**
   * Must be of type submit to trigger onSubmit. The form has the browser's own validation switched
   * off, so the caller has to hold back a submit while required fields are empty.
   */
  submitButton: ReactNode
  onSubmit: () => void
  /**
   * Separate from the dismissal below, so that a caller can treat them differently: SubRecipeModal
   * closes at once on Cancel, but passes `leave` from useUnsavedQuestion for the other.
   */
  onCancel: () => void
  /** Called on Escape, on a click outside, and by the close button. */
  onDismiss: () => void
}

/** Common layout of the dialogs that create or add a sub-recipe. */
export function SubRecipeDialogLayout(props: Props) {
  const { title, texts, draft, onChange, children, submitButton, onSubmit, onCancel } = props
  const { formatMessage } = useIntl()
  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load a page, losing the state of
    // the app.
    event.preventDefault()
    onSubmit()
  }
  // The dialog is open for as long as this component is mounted. A dismissal only notifies the
  // caller, which closes it by no longer rendering it.
  return (
    <Dialog open onOpenChange={(open) => !open && props.onDismiss()}>
      <DialogContent
        className="sm:max-w-2xl"
        closeLabel={formatMessage(texts.closeModal)}
        onOpenAutoFocus={focusFirstField}
        onPointerDownOutside={(event) => event.preventDefault()}
      >
        <form noValidate onSubmit={submit} className="flex h-[min(85dvh,46rem)] flex-col gap-4">
          <DialogHeader className="pr-6">
            <DialogTitle>{formatMessage(title)}</DialogTitle>
            <DialogDescription>{formatMessage(texts.subtitle)}</DialogDescription>
          </DialogHeader>
          <ScrollingFields>
            <TextField
              required
              label={formatMessage(texts.nameLabel)}
              placeholder={formatMessage(texts.namePlaceholder)}
              hint={texts.nameHint}
              value={draft.name}
              onChange={(name) => onChange({ name })}
            />
            {children}
            <CheckboxField
              label={texts.sequentialLabel}
              hint={texts.sequentialHint}
              checked={draft.isSequential}
              onChange={(isSequential) => onChange({ isSequential })}
            />
            <section className="flex flex-col gap-2">
              <Heading
                label={texts.preconfiguredValues}
                description={texts.preconfiguredValuesHint}
              />
              <KeyValueEditor values={draft.values} onChange={(values) => onChange({ values })} />
            </section>
          </ScrollingFields>
          <DialogFooter className="mt-auto">
            <Button variant="outline" onClick={onCancel}>
              {formatMessage(texts.cancel)}
            </Button>
            {submitButton}
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
