import { maskedValue } from '../../core/extensions/extensionForm'
import { KeyValueFields, type KeyValueTexts } from '../../ui/keyValues/KeyValueFields'
import { addLabel } from '../../ui/messages'
import type { FieldsProps } from './ExtensionFields'
import { headersSectionMessages as headers, envVarsSectionMessages as variables } from './messages'

const variableTexts: KeyValueTexts = {
  ...variables,
  add: addLabel,
  title: variables.environmentVariables,
  hint: variables.envVarsDescription,
  key: variables.variableName,
}

/** Environment variables. They are secrets, so stored values only appear as a mask. */
export const EnvVarsSection = ({ draft, onChange, showsFaults }: FieldsProps) => (
  <KeyValueFields
    texts={variableTexts}
    rows={draft.envVars}
    newRow={draft.newVariable}
    onChange={({ rows = draft.envVars, newRow = draft.newVariable }) =>
      onChange({ envVars: rows, newVariable: newRow })
    }
    isMasked={({ value, isEdited }) => value === maskedValue && !isEdited}
    showsFaults={showsFaults}
  />
)

const headerTexts: KeyValueTexts = {
  ...headers,
  title: headers.requestHeaders,
  hint: headers.headersDescription,
  key: headers.headerName,
  duplicate: headers.duplicateHeader,
}

export const HeadersSection = ({ draft, onChange, showsFaults }: FieldsProps) => (
  <KeyValueFields
    texts={headerTexts}
    rows={draft.headers}
    newRow={draft.newHeader}
    onChange={({ rows = draft.headers, newRow = draft.newHeader }) =>
      onChange({ headers: rows, newHeader: newRow })
    }
    showsFaults={showsFaults}
  />
)
