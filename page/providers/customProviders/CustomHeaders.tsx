/*
 * Adapts the general editor for keys and values to a provider's headers: it supplies the texts and
 * translates between the editor's rows and the field names of the draft.
 */
import { KeyValueFields, type KeyValueTexts } from '../../ui/keyValues/KeyValueFields'
import { customProviderFormMessages as messages } from './messages'
import type { ProviderDraft } from './providerDraft'

const texts: KeyValueTexts = {
  title: messages.customHeaders,
  hint: messages.customHeadersHint,
  key: messages.headerNamePlaceholder,
  value: messages.valuePlaceholder,
  add: messages.add,
  bothRequired: messages.headerBothRequired,
  noSpaces: messages.headerNoSpaces,
  duplicate: messages.headerDuplicate,
}

type Headers = Pick<ProviderDraft, 'headers' | 'newHeader'>

interface Props extends Headers {
  showsRepeated: boolean
  onChange: (change: Partial<Headers>) => void
}

/**
 * The editor may report only the rows or only the new row. The defaults fill in the other one, so
 * `onChange` receives both.
 */
export const CustomHeaders = ({ headers, newHeader, showsRepeated, onChange }: Props) => (
  <KeyValueFields
    texts={texts}
    rows={headers}
    newRow={newHeader}
    showsRepeated={showsRepeated}
    onChange={({ rows = headers, newRow = newHeader }) =>
      onChange({ headers: rows, newHeader: newRow })
    }
  />
)
