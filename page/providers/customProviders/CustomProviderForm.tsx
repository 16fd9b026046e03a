/*
 * Runs the form for a provider as up to three steps: a choice of how to begin, a catalogue of
 * templates, and the fields themselves. The draft, the template and the saving flag are held here,
 * above the steps, so they outlive a change of step. Picking a template folds it into the draft
 * and opens the fields, where each render works out the faults anew and passes them to DraftForm.
 * A valid submit comes back through save, which turns the draft into a payload for the caller.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'
import type { CustomProviderPayload } from '../../core/providers/customProviders'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { SecureStorageNotice } from '../setup/SecureStorageNotice'
import { CustomProviderFields } from './CustomProviderFields'
import { CustomProviderFooter } from './CustomProviderFooter'
import { DraftForm } from './DraftForm'
import { findDraftFaults } from './findDraftFaults'
import { customProviderFormMessages as messages } from './messages'
import { ProviderCatalogPicker } from './ProviderCatalogPicker'
import {
  applyTemplate,
  clearTemplate,
  emptyDraft,
  resetDraft,
  toDraft,
  toPayload,
} from './providerDraft'
import { SetupChoice } from './SetupChoice'
import { TemplatePanel } from './TemplatePanel'

export interface CustomProviderFormProps {
  /** The provider to edit; undefined for a new one. */
  initialData?: CustomProviderPayload
  /** When false, only the API key can be changed. */
  isEditable?: boolean
  /**
   * Passed on to the footer only; it does not restrict editing or saving.
   */
  isActiveProvider?: boolean
  /** Saves the provider and closes the form. If this rejects, the error is shown here. */
  onSubmit: (payload: CustomProviderPayload) => Promise<void>
  onCancel: () => void
  /** Called on each change to a field. */
  onEdit?: () => void
  onDelete?: () => Promise<void> | void
}

/**
 * A new provider starts at "choice" and moves to "catalog" or "form"; a picked template leads from
 * "catalog" to "form". An existing provider starts at "form" and stays there, as it gets neither
 * the back button nor a template to clear.
 */
type CustomProviderFormMode = 'choice' | 'catalog' | 'form'

/**
 * The form for a new or existing user-defined provider. Saving and deleting are up to the caller.
 */
export function CustomProviderForm({
  initialData: stored,
  isEditable = true,
  isActiveProvider = false,
  onSubmit,
  onCancel,
  onEdit,
  onDelete,
}: CustomProviderFormProps) {
  const { formatMessage } = useIntl()
  const [mode, setMode] = useState<CustomProviderFormMode>(stored ? 'form' : 'choice')
  // React uses this value on the first render only. If the caller later passes another
  // initialData, the draft keeps the old provider's fields, so switching providers needs a
  // remount, for instance through a new key.
  const [draft, setDraft] = useState(stored ? toDraft(stored) : emptyDraft)
  const [template, setTemplate] = useState<ProviderCatalogTemplate>()
  const [isSaving, setIsSaving] = useState(false)

  // Serves both picking and clearing. The catalogue passes a template, which fills the draft and
  // opens the fields; TemplatePanel's clear button passes nothing, which drops the template and
  // returns to the choice.
  function chooseTemplate(chosen?: ProviderCatalogTemplate) {
    setTemplate(chosen)
    setDraft(chosen ? applyTemplate(draft, chosen) : clearTemplate(draft))
    setMode(chosen ? 'form' : 'choice')
  }

  // Leaves the template alone because there is none to drop here: the back button shows in the
  // catalogue, which is reached without a template, and in the fields only while no template is
  // set.
  function goBack() {
    setDraft(resetDraft(draft))
    setMode('choice')
  }

  // Runs as DraftForm's onSave, so it is reached only once the draft has no faults.
  async function save() {
    // A save may still be running from before the user went back and opened the form again.
    if (isSaving) return
    // The flag lives here rather than in DraftForm because going back unmounts that form while its
    // save goes on.
    setIsSaving(true)
    try {
      await onSubmit(toPayload(draft, { stored, template }))
    } finally {
      // There is no catch, so a rejection travels on to DraftForm, which shows it. The flag is
      // cleared either way; if it stayed true after a failure, the check at the top would turn
      // away every later try.
      setIsSaving(false)
    }
  }

  const cancelButton = (
    <Button variant="outline" onClick={onCancel}>
      {formatMessage(messages.cancel)}
    </Button>
  )
  const backButton = (
    <Button variant="ghost" size="sm" className="-ml-4 self-start" onClick={goBack}>
      {formatMessage(messages.back)}
    </Button>
  )

  // The hooks all stand above these early returns, since React needs the same hook calls on every
  // render.
  if (mode === 'choice')
    return (
      <>
        <SetupChoice onChoose={setMode} />
        <DialogFooter>{cancelButton}</DialogFooter>
      </>
    )
  if (mode === 'catalog')
    return (
      <>
        {backButton}
        <ProviderCatalogPicker embedded onSelect={chooseTemplate} onCancel={onCancel} />
        <DialogFooter>{cancelButton}</DialogFooter>
      </>
    )
  // The back button is for a new provider without a template; with one, clearing the template
  // leads back instead. Field changes are merged into the latest draft, not the one from this
  // render, so two changes before the next render are both kept.
  return (
    <>
      {!stored && !template && backButton}
      <DraftForm
        faults={findDraftFaults(draft, { stored, isEditable })}
        onSave={save}
        onEdit={onEdit}
        footer={
          <CustomProviderFooter
            isEdit={stored !== undefined}
            isActiveProvider={isActiveProvider}
            isSaving={isSaving}
            onDelete={onDelete}
            cancelButton={cancelButton}
          />
        }
      >
        {(faults) => (
          <>
            {template && <TemplatePanel template={template} onClear={() => chooseTemplate()} />}
            <CustomProviderFields
              draft={draft}
              onChange={(change) => setDraft((last) => ({ ...last, ...change }))}
              faults={faults}
              template={template}
              isEdit={stored !== undefined}
              isEditable={isEditable}
            />
            <SecureStorageNotice />
          </>
        )}
      </DraftForm>
    </>
  )
}
