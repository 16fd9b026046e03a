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

const textFields = ['name', 'description', 'type', 'cmd', 'endpoint', 'timeout'] as const
const rowFields = ['envVars', 'headers'] as const

export function hasUnsavedExtensionChanges(initial: ExtensionDraft, draft: ExtensionDraft) {
  return (
    textFields.some((field) => String(draft[field] ?? '') !== String(initial[field] ?? '')) ||
    rowFields.some(
      (field) =>
        draft[field].length !== initial[field].length || draft[field].some((row) => row.isEdited),
    ) ||
    [draft.newVariable, draft.newHeader].some(({ key, value }) => key !== '' || value !== '')
  )
}
