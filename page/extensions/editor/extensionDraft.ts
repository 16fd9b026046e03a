import {
  defaultExtensionFormState,
  type ExtensionFormState,
} from '../../core/extensions/extensionForm'
import { findRowFault, type KeyValueRow, noRow } from '../../ui/keyValues/keyValueRows'

/** Form state, plus the text in the last row of each list that hasn't been added yet. */
export interface ExtensionDraft extends ExtensionFormState {
  newVariable: KeyValueRow
  newHeader: KeyValueRow
}

export const defaultTimeout = defaultExtensionFormState().timeout

export const toDraft = (form: ExtensionFormState): ExtensionDraft => ({
  ...form,
  timeout: form.timeout || defaultTimeout,
  newVariable: noRow,
  newHeader: noRow,
})

const withTypedRow = (rows: readonly KeyValueRow[], typed: KeyValueRow) =>
  findRowFault([], typed) ? rows : [...rows, { ...typed, isEdited: true }]

/** The form as it would be saved now, including rows that are typed but not added. */
export function toForm({ newVariable, newHeader, ...form }: ExtensionDraft): ExtensionFormState {
  return {
    ...form,
    timeout: Number(form.timeout || defaultTimeout),
    envVars: withTypedRow(form.envVars, newVariable),
    headers: withTypedRow(form.headers, newHeader),
  }
}
