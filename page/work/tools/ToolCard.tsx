/*
 * Renders one card of the tools page from the data that `listToolCards` supplies. The card formats
 * its own title and description, then draws a button for each entry that navigates to the entry's
 * path.
 */
import { ArrowRight } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useNavigate } from 'react-router'
import { getNavItemLabel } from '../../shell/sidebar/navItems'
import { Button } from '../../ui/Button'
import { Card, CardDescriptionSlot, CardHeaderSlot, CardTitleSlot } from '../../ui/Card'
import type { Entry, ToolCardContent } from './listToolCards'

/**
 * `icon` is renamed to `Icon` because JSX treats a lowercase tag as an HTML element and not as a
 * component.
 */
export function ToolCard({ icon: Icon, title, description, entries }: ToolCardContent) {
  const { formatMessage } = useIntl()
  return (
    <Card>
      <CardHeaderSlot>
        <CardTitleSlot>
          <h2 className="flex items-center gap-2">
            <Icon className="size-4 shrink-0" />
            {formatMessage(title)}
          </h2>
        </CardTitleSlot>
        <CardDescriptionSlot>{formatMessage(description)}</CardDescriptionSlot>
      </CardHeaderSlot>
      <div className="mt-auto flex flex-wrap gap-2 px-4">
        {entries.map((entry) => (
          <EntryButton key={entry.id} {...entry} />
        ))}
      </div>
    </Card>
  )
}

/**
 * The label comes from the sidebar's items by `id`, so both places show the same text. The test id
 * drops the leading slash of the path: `/skills` gives `tools-hub-skills`.
 */
function EntryButton({ id, path }: Entry) {
  const intl = useIntl()
  const navigate = useNavigate()
  return (
    <Button
      variant="secondary"
      size="sm"
      data-testid={`tools-hub-${path.slice(1)}`}
      onClick={() => navigate(path)}
    >
      {getNavItemLabel({ id }, intl)}
      <ArrowRight />
    </Button>
  )
}
