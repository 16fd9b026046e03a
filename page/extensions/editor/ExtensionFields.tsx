import { useId } from 'react'
import { useIntl } from 'react-intl'
import type { ExtensionFormState } from '../../core/extensions/extensionForm'
import { FieldLabel } from '../../ui/FieldLabel'
import { StyledSelect } from '../../ui/StyledSelect'
import { TextField } from '../../ui/TextField'
import { defaultTimeout, type ExtensionDraft } from './extensionDraft'
import { isTimeoutValid } from './isExtensionFormValid'
import {
  extensionConfigFieldsMessages as configTexts,
  extensionInfoFieldsMessages as infoTexts,
  extensionTimeoutFieldMessages as timeoutTexts,
} from './messages'

export interface FieldsProps {
  draft: ExtensionDraft
  onChange: (change: Partial<ExtensionDraft>) => void
  /** Marks missing and invalid values, once the user has tried to save. */
  showsFaults: boolean
}

export function ExtensionInfoFields({ draft, onChange, showsFaults }: FieldsProps) {
  const { formatMessage } = useIntl()
  const typeId = useId()
  const types: { value: ExtensionFormState['type']; label: string; short: string }[] = [
    {
      value: 'stdio',
      label: formatMessage(infoTexts.typeStandardIo),
      short: formatMessage(infoTexts.typeStdio),
    },
    {
      value: 'streamable_http',
      label: formatMessage(infoTexts.typeStreamableHttp),
      short: formatMessage(infoTexts.typeHttp),
    },
  ]
  return (
    <>
      <div className="flex flex-col gap-5 sm:flex-row sm:gap-4">
        <div className="min-w-0 flex-1">
          <TextField
            label={formatMessage(infoTexts.extensionName)}
            required
            placeholder={formatMessage(infoTexts.extensionNamePlaceholder)}
            value={draft.name}
            onChange={(name) => onChange({ name })}
            fault={showsFaults && !draft.name.trim() ? infoTexts.nameRequired : undefined}
          />
        </div>
        <div className="flex flex-col gap-1.5 sm:w-56">
          <FieldLabel htmlFor={typeId}>{formatMessage(infoTexts.typeLabel)}</FieldLabel>
          <StyledSelect
            inputId={typeId}
            isSearchable={false}
            options={types}
            value={types.find(({ value }) => value === draft.type)}
            formatOptionLabel={({ label, short }, { context }) =>
              context === 'value' ? short : label
            }
            onChange={(option) => option && onChange({ type: option.value })}
          />
        </div>
      </div>
      <TextField
        label={formatMessage(infoTexts.descriptionLabel)}
        placeholder={formatMessage(infoTexts.descriptionPlaceholder)}
        spellCheck
        value={draft.description}
        onChange={(description) => onChange({ description })}
      />
    </>
  )
}

/** Command of a local extension or address of a remote one. Switching the type keeps both. */
export function ExtensionConfigFields({ draft, onChange, showsFaults }: FieldsProps) {
  const { formatMessage } = useIntl()
  const { type, cmd = '', endpoint = '' } = draft
  if (type === 'streamable_http')
    return (
      <TextField
        label={formatMessage(configTexts.endpointLabel)}
        required
        placeholder={formatMessage(configTexts.endpointPlaceholder)}
        value={endpoint}
        onChange={(endpoint) => onChange({ endpoint })}
        fault={showsFaults && !endpoint.trim() ? configTexts.endpointRequired : undefined}
      />
    )
  return (
    <TextField
      label={formatMessage(configTexts.commandLabel)}
      required
      placeholder={formatMessage(configTexts.commandPlaceholder)}
      value={cmd}
      onChange={(cmd) => onChange({ cmd })}
      fault={showsFaults && !cmd.trim() ? configTexts.commandRequired : undefined}
    />
  )
}

export function ExtensionTimeoutField({ draft, onChange, showsFaults }: FieldsProps) {
  const { formatMessage } = useIntl()
  const label = timeoutTexts.timeoutLabel
  return (
    <TextField
      label={formatMessage(label)}
      inputMode="numeric"
      placeholder={String(defaultTimeout)}
      value={draft.timeout ?? ''}
      onChange={(timeout) => onChange({ timeout })}
      fault={showsFaults && !isTimeoutValid(draft.timeout) ? label : undefined}
    />
  )
}
