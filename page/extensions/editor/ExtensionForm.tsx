import { Pencil, Plus } from 'lucide-react'
import { type FormEvent, type KeyboardEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ExtensionFormState } from '../../core/extensions/extensionForm'
import { useFailingAction } from '../../core/hooks/useFailingAction'
import { Button } from '../../ui/Button'
import { DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { isComposingKey } from '../../ui/isComposingKey'
import { RemoveButton } from '../../ui/RemoveButton'
import { ScrollingFields } from '../../ui/ScrollingFields'
import {
  ExtensionConfigFields,
  ExtensionInfoFields,
  ExtensionTimeoutField,
  type FieldsProps,
} from './ExtensionFields'
import { hasFaultyTypedRow, toForm } from './extensionDraft'
import { isExtensionFormValid } from './isExtensionFormValid'
import { extensionModalMessages as messages } from './messages'
import { EnvVarsSection, HeadersSection } from './VariablesAndHeaders'

interface Props extends Omit<FieldsProps, 'showsFaults'> {
  title: string
  submitLabel: string
  modalType: 'add' | 'edit'
  onCancel: () => void
  onRemove?: () => void
  onSubmit: (form: ExtensionFormState) => Promise<void>
}

export function ExtensionForm(props: Props) {
  const { title, submitLabel, modalType, draft, onChange, onCancel, onRemove, onSubmit } = props
  const { formatMessage } = useIntl()
  const [showsFaults, setShowsFaults] = useState(false)
  const { run, isRunning, failure } = useFailingAction()
  const isValid = isExtensionFormValid(draft)
  const fields = { draft, onChange, showsFaults }
  const Icon = modalType === 'add' ? Plus : Pencil

  function submit(event: FormEvent) {
    event.preventDefault()
    setShowsFaults(true)
    if (!hasFaultyTypedRow(draft)) void run(() => onSubmit(toForm(draft)))
  }

  /** Enter doesn't submit a form whose submit button is disabled, so this shows what is missing. */
  function markFaultsOnEnter({ key, target, defaultPrevented, nativeEvent }: KeyboardEvent) {
    if (key !== 'Enter' || defaultPrevented || isComposingKey({ nativeEvent })) return
    if (target instanceof HTMLInputElement) setShowsFaults(true)
  }

  return (
    <form noValidate onSubmit={submit} className="flex min-h-0 flex-col gap-4">
      <DialogHeader>
        <DialogTitle className="flex items-center gap-2 pr-6">
          <Icon className="size-5 shrink-0" />
          {title}
        </DialogTitle>
      </DialogHeader>
      <ScrollingFields>
        {draft.installation_notes && <InstallationNotes notes={draft.installation_notes} />}
        {/* biome-ignore lint/a11y/noStaticElementInteractions: it only watches the fields */}
        <div onKeyDown={markFaultsOnEnter} className="flex flex-col gap-5">
          <ExtensionInfoFields {...fields} />
          <hr className="border-border-primary" />
          <ExtensionConfigFields {...fields} />
          <ExtensionTimeoutField {...fields} />
          <hr className="border-border-primary" />
          <EnvVarsSection {...fields} />
          {draft.type === 'streamable_http' && (
            <>
              <hr className="border-border-primary" />
              <HeadersSection {...fields} />
            </>
          )}
        </div>
      </ScrollingFields>
      {failure}
      <DialogFooter>
        {onRemove && (
          <RemoveButton className="sm:mr-auto" onClick={onRemove}>
            {formatMessage(messages.removeExtension)}
          </RemoveButton>
        )}
        <Button variant="outline" onClick={onCancel}>
          {formatMessage(messages.cancel)}
        </Button>
        <Button type="submit" data-testid="extension-submit-btn" disabled={!isValid || isRunning}>
          {submitLabel}
        </Button>
      </DialogFooter>
    </form>
  )
}

function InstallationNotes({ notes }: { notes: string }) {
  const { formatMessage } = useIntl()
  return (
    <section className="rounded-md border border-border-primary bg-background-secondary p-3 text-sm">
      <h3 className="font-medium">{formatMessage(messages.installationNotes)}</h3>
      <p className="whitespace-pre-wrap text-text-quiet [overflow-wrap:anywhere]">{notes}</p>
    </section>
  )
}
