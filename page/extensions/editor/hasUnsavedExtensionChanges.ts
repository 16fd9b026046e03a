import type { ExtensionDraft } from './extensionDraft'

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
