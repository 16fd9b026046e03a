/*
 * Lets the user pick an API format, narrow the catalogue by text and choose one entry. The
 * useCatalogue hook supplies the entries, the loading state and the error, and gets onSelect to
 * hand over the template; the search text is kept here and filters the entries already at hand.
 * Each render first works out a status message, and the list appears only when there is none.
 */
import { Search } from 'lucide-react'
import { useId, useState } from 'react'
import { useIntl } from 'react-intl'
import type {
  ProviderCatalogEntry,
  ProviderCatalogTemplate,
} from '../../../protocol/records/providerCatalog'
import { Button } from '../../ui/Button'
import { FieldLabel } from '../../ui/FieldLabel'
import { Input } from '../../ui/Input'
import { StyledSelect } from '../../ui/StyledSelect'
import { CatalogueEntry } from './CatalogueEntry'
import { providerCatalogPickerMessages as messages } from './messages'
import { useCatalogue } from './useCatalogue'

/**
 * The values are what showFormat receives and what format is compared with, so they must match
 * what useCatalogue works with. The labels are only descriptors here, as translating them needs
 * the hook in the component.
 */
const formats = [
  { value: 'openai', label: messages.openaiCompatible },
  { value: 'anthropic', label: messages.anthropicCompatible },
]

interface Props {
  onSelect: (template: ProviderCatalogTemplate) => void
  /**
   * Bound to the picker's own cancel button, so with embedded set nothing in the picker calls it.
   */
  onCancel: () => void
  /** Hides the picker's own buttons, for use within a form that has some. */
  embedded?: boolean
}

/** Searches the catalogue of known model services, to use one as a template. */
export function ProviderCatalogPicker({ onSelect, onCancel, embedded = false }: Props) {
  const { formatMessage } = useIntl()
  // Ties the label to the select's input. A generated id stays unique even if two pickers are on
  // the page.
  const formatId = useId()
  const [query, setQuery] = useState('')
  // Clicking an entry passes just its providerId to choose; the template reaches the caller
  // through the onSelect given here.
  const { format, showFormat, entries, choose, isLoading, error } = useCatalogue(onSelect)
  const shown = searchEntries(entries, query)
  const options = formats.map(({ value, label }) => ({ value, label: formatMessage(label) }))

  // Returns the text to show in place of the list, or undefined when there are entries to show.
  // The order matters: while loading or after an error the list may well be empty, and checking
  // that first would wrongly report that there are no providers.
  function describe() {
    if (isLoading) return formatMessage(messages.loadingProviders)
    if (error !== undefined) return formatMessage(messages.errorPrefix, { error })
    if (shown.length > 0) return undefined
    // An empty result has two causes: a search that matches nothing, which is quoted back to the
    // user, or a format without entries.
    return query
      ? formatMessage(messages.noProvidersFound, { query })
      : formatMessage(messages.noProvidersAvailable)
  }
  const state = describe()

  return (
    <div className="flex min-h-0 flex-col gap-4">
      <div className="flex flex-col gap-1">
        <h3 className="font-medium text-sm">{formatMessage(messages.chooseProvider)}</h3>
        <p className="text-sm text-text-quiet">{formatMessage(messages.selectFormatDescription)}</p>
      </div>
      <div className="flex flex-col gap-1.5">
        <FieldLabel htmlFor={formatId}>{formatMessage(messages.apiFormat)}</FieldLabel>
        <StyledSelect
          inputId={formatId}
          isSearchable={false}
          options={options}
          value={options.find(({ value }) => value === format)}
          onChange={(option) => option && showFormat(option.value)}
        />
      </div>
      <div className="relative">
        <Search className="-translate-y-1/2 pointer-events-none absolute top-1/2 left-3 size-4 text-text-quiet" />
        <Input
          type="search"
          aria-label={formatMessage(messages.searchProviders)}
          placeholder={formatMessage(messages.searchProviders)}
          value={query}
          onChange={({ target }) => setQuery(target.value)}
          className="pl-9"
        />
      </div>
      {state ? (
        <p
          role={error === undefined ? 'status' : 'alert'}
          className="py-8 text-center text-sm text-text-quiet [overflow-wrap:anywhere]"
        >
          {state}
        </p>
      ) : (
        <ul className="thin-scrollbar -mx-0.5 flex max-h-80 min-h-0 flex-col gap-2 overflow-y-auto p-0.5">
          {shown.map((entry) => (
            <CatalogueEntry
              key={entry.providerId}
              entry={entry}
              onChoose={() => choose(entry.providerId)}
            />
          ))}
        </ul>
      )}
      {!embedded && (
        <Button variant="outline" className="self-end" onClick={onCancel}>
          {formatMessage(messages.cancel)}
        </Button>
      )}
    </div>
  )
}

/**
 * Keeps the entries whose name or providerId contains the query, whatever the case, in their given
 * order. For example, "ACME" finds both an entry named "Acme Cloud" and one with the id "acme-eu".
 * A query of nothing but spaces counts as no search and returns the entries unfiltered.
 */
function searchEntries(entries: readonly ProviderCatalogEntry[], query: string) {
  if (!query.trim()) return entries
  const wanted = query.toLowerCase()
  return entries.filter(({ name, providerId }) =>
    [name, providerId].some((text) => text.toLowerCase().includes(wanted)),
  )
}
