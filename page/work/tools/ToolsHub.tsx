/*
 * Shows the tools page: a sign-in row if needed, an optional self-check, and a grid of cards. The
 * sign-in status and the list of extensions come from hooks, and `listToolCards` turns the
 * extensions into the cards that `ToolCard` renders. The sign-in row only leads to the account
 * screen and doesn't sign in by itself.
 */
import { ArrowRight } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { useIntl } from 'react-intl'
import { useNavigate } from 'react-router'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { useConfig } from '../../core/config/ConfigProvider'
import { Button } from '../../ui/Button'
import { Card } from '../../ui/Card'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
import { listToolCards } from './listToolCards'
import { toolsHubMessages as messages } from './messages'
import { ToolCard } from './ToolCard'

interface Props {
  /** Status of the software that the platform's tools need on this computer. */
  selfCheck?: ReactNode
}

/** Overview with links to skills, recipes, schedules, apps and extensions. */
export function ToolsHub({ selfCheck }: Props) {
  const { formatMessage } = useIntl()
  // Decides whether the automation card gets its link to the apps.
  const { extensionsList } = useConfig()
  // Undefined until the status is known. The row is therefore shown both while waiting and when
  // signed out, and disappears once `loggedIn` is true.
  const isSignedIn = useAqoStatus()?.loggedIn
  return (
    <PageShell>
      <PageHeader
        title={formatMessage(messages.title)}
        description={formatMessage(messages.description)}
      />
      <PageContent>
        <div className="flex flex-col gap-6">
          {!isSignedIn && <SignInRow />}
          {selfCheck}
          <div className="grid grid-cols-[repeat(auto-fit,minmax(280px,1fr))] gap-3">
            {listToolCards(extensionsList).map((card) => (
              <ToolCard key={card.title.id} {...card} />
            ))}
          </div>
        </div>
      </PageContent>
    </PageShell>
  )
}

/**
 * The whole sentence stands in the paragraph, and the button beside it holds nothing but an arrow.
 */
function SignInRow() {
  const { formatMessage } = useIntl()
  const navigate = useNavigate()
  // Ties the paragraph to the button through `aria-labelledby`. Without it, screen readers would
  // find no name for the icon-only button. `useId` keeps the id unique in the document.
  const textId = useId()
  return (
    <Card data-testid="tools-hub-aqo-cta" className="flex-row items-center px-4 py-3 text-sm">
      <p id={textId} className="min-w-0 flex-1">
        {formatMessage(messages.aqoLoginCta)}
      </p>
      <Button
        variant="outline"
        size="sm"
        data-testid="tools-hub-aqo-login-button"
        aria-labelledby={textId}
        onClick={() => navigate('/account')}
      >
        <ArrowRight />
      </Button>
    </Card>
  )
}
