/*
 * Renders one provider of the catalogue as a list row. Only the name is a real button, so
 * keyboards and screen readers meet a single control, while its `after` layer is stretched over
 * the row to catch clicks elsewhere. The documentation link is positioned and comes later in the
 * markup, which puts it above that layer and lets it receive its own clicks.
 */
import { ArrowRight, ExternalLink } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { ProviderCatalogEntry } from '../../../protocol/records/providerCatalog'
import { customProviderFormMessages, providerCatalogPickerMessages as messages } from './messages'

interface Props {
  entry: ProviderCatalogEntry
  onChoose: () => void
}

/** A catalogue entry. Clicking it anywhere chooses it, except on its documentation link. */
export function CatalogueEntry({ entry, onChoose }: Props) {
  const { formatMessage } = useIntl()
  const { name, docUrl, apiUrl, modelCount, envVar } = entry
  // The button's `after:inset-0` is measured from the `relative` on this row. Without it, the
  // click area would grow to some outer element; another positioned element between the row and
  // the button would shrink it to that element.
  return (
    <li className="group relative flex shrink-0 items-center gap-3 rounded-md border border-border-primary px-3 py-2 transition-colors hover:border-border-tertiary hover:bg-background-secondary">
      <div className="min-w-0 flex-1 [overflow-wrap:anywhere]">
        <div className="flex items-center gap-2">
          <button
            type="button"
            onClick={onChoose}
            className="cursor-pointer text-left font-medium text-sm outline-none after:absolute after:inset-0 after:rounded-md focus-visible:after:outline-2 focus-visible:after:outline-ring-info"
          >
            {name}
          </button>
          {docUrl && (
            <a
              href={docUrl}
              target="_blank"
              rel="noopener noreferrer"
              aria-label={`${name}: ${formatMessage(customProviderFormMessages.docs)}`}
              className="relative text-text-quiet hover:text-text-primary"
            >
              <ExternalLink className="size-3.5" />
            </a>
          )}
        </div>
        <p className="text-text-quiet text-xs">{apiUrl}</p>
        <p className="text-text-quiet text-xs">
          {formatMessage(messages.modelsAvailable, { count: modelCount })}
          {/* Trimmed, as the text begins with a blank in some languages. */}
          {envVar && ` ${formatMessage(messages.requiresEnvVar, { envVar }).trim()}`}
        </p>
      </div>
      <ArrowRight className="size-4 shrink-0 text-text-quiet opacity-0 transition-opacity group-hover:opacity-100" />
    </li>
  )
}
