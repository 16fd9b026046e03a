/*
 * Shows which template the fields were filled from, with its API address, a link to its
 * documentation if it has one, and a button to let go of it.
 */
import { ExternalLink } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'
import { Button } from '../../ui/Button'
import { customProviderFormMessages as messages } from './messages'

interface Props {
  template: ProviderCatalogTemplate
  /**
   * In CustomProviderForm this drops the template and also returns to the first choice, so the
   * panel disappears along with the fields.
   */
  onClear: () => void
}

export function TemplatePanel({ template: { name, apiUrl, docUrl }, onClear }: Props) {
  const { formatMessage } = useIntl()
  // The text block may shrink and break anywhere, so a long address wraps instead of pushing the
  // link and button out. The link opens a new tab that gets neither a handle on this page nor its
  // address as referrer.
  return (
    <div className="flex items-center gap-3 rounded-md bg-background-secondary px-3 py-2 text-sm">
      <div className="mr-auto min-w-0 [overflow-wrap:anywhere]">
        <p className="font-medium">{formatMessage(messages.usingTemplate, { name })}</p>
        <p className="text-text-quiet text-xs">{apiUrl}</p>
      </div>
      {docUrl && (
        <a
          href={docUrl}
          target="_blank"
          rel="noopener noreferrer"
          className="flex items-center gap-1 underline-offset-4 hover:underline"
        >
          {formatMessage(messages.docs)}
          <ExternalLink className="size-3.5" />
        </a>
      )}
      <Button variant="ghost" size="xs" onClick={onClear}>
        {formatMessage(messages.clear)}
      </Button>
    </div>
  )
}
