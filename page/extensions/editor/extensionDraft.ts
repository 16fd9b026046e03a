import {
  defaultExtensionFormState,
  type ExtensionFormState,
} from '../../core/extensions/extensionForm'
import { isFilled } from '../../core/isFilled'
import { findRowFault, type KeyValueRow, noRow } from '../../ui/keyValues/keyValueRows'

/** What the editor holds: the form, and in the last line of each list what is not added yet. */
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

/** The form as it would be saved now. */
export function toForm({ newVariable, newHeader, ...form }: ExtensionDraft): ExtensionFormState {
  return {
    ...form,
    timeout: Number(form.timeout || defaultTimeout),
    envVars: withTypedRow(form.envVars, newVariable),
    headers: withTypedRow(form.headers, newHeader),
  }
}

const isWholeRow = ({ key, value }: KeyValueRow) => (key === '') === (value === '')

export const isTimeoutValid = (timeout: ExtensionFormState['timeout']) => {
  const seconds = Number(timeout || defaultTimeout)
  return seconds > 0 && Number.isFinite(seconds)
}

export function isExtensionFormValid(draft: ExtensionDraft): boolean {
  const { name, type, cmd, endpoint, envVars, headers } = toForm(draft)
  const isRemote = type === 'streamable_http'
  return (
    isFilled(name) &&
    isFilled(isRemote ? endpoint : cmd) &&
    isTimeoutValid(draft.timeout) &&
    envVars.every(isWholeRow) &&
    // Those of a program aren't shown, and won't be saved.
    (!isRemote || headers.every(isWholeRow))
  )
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
