import { LoaderCircle, Plus, RefreshCw, Store } from 'lucide-react'
import { type ComponentType, useDeferredValue, useState } from 'react'
import { useIntl } from 'react-intl'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { useConfig } from '../../core/config/ConfigProvider'
import { isHoxAdapterExtension } from '../../core/hox/toolGroups'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
import { findShortcutLabel } from '../../ui/search/findShortcutLabel'
import { SearchContainer } from '../../ui/search/SearchContainer'
import { TooltipWrapper } from '../../ui/TooltipWrapper'
import { skillsViewMessages as messages } from './messages'
import { SkillList } from './SkillList'
import { useAqoCatalog } from './useAqoCatalog'
import { useInstalledSkills } from './useInstalledSkills'
import { useSkillImport } from './useSkillImport'

interface Props {
  /** Dialog for getting more skills. */
  market: ComponentType<{ open: boolean; onClose: () => void }>
  /** Updates the tools that a platform provides to the agent. */
  updateTools: () => Promise<unknown>
}

const none: readonly never[] = []

/** Page with all skills that the agent can use in this window. */
export function SkillsView({ market: Market, updateTools }: Props) {
  const { formatMessage } = useIntl()
  const { extensionsList } = useConfig()
  const status = useAqoStatus()
  const isSignedIn = status?.loggedIn === true
  const [searchTerm, setSearchTerm] = useState('')
  // Deferred, so that typing stays smooth while the results render.
  const shownTerm = useDeferredValue(searchTerm)
  const [isMarketOpen, setIsMarketOpen] = useState(false)
  const { skills, error, load, retry } = useInstalledSkills()
  const { isImporting, importFile } = useSkillImport(load)
  const { catalog, isRefreshing, refresh } = useAqoCatalog({
    isMarketOpen,
    loadInstalled: load,
    updateTools,
  })

  const refreshLabel = formatMessage(messages.refreshAqoCatalog)
  return (
    <PageShell>
      <PageHeader
        title={formatMessage(messages.skillsTitle)}
        description={formatMessage(messages.skillsDescription, { shortcut: findShortcutLabel() })}
      >
        <TooltipWrapper tooltipContent={refreshLabel}>
          <BusyButton
            variant="outline"
            size="sm"
            aria-label={refreshLabel}
            disabled={!isSignedIn}
            isBusy={isRefreshing}
            onClick={refresh}
          >
            <RefreshCw className={cn(isRefreshing && 'animate-spin')} />
          </BusyButton>
        </TooltipWrapper>
        <TooltipWrapper tooltipContent={formatMessage(messages.aqoMarketButtonTooltip)}>
          <Button variant="outline" size="sm" onClick={() => setIsMarketOpen(true)}>
            <Store />
            {formatMessage(messages.aqoMarketButton)}
          </Button>
        </TooltipWrapper>
        <TooltipWrapper tooltipContent={formatMessage(messages.addSkillTooltip)}>
          <BusyButton size="sm" isBusy={isImporting} onClick={importFile}>
            {isImporting ? <LoaderCircle className="animate-spin" /> : <Plus />}
            {formatMessage(messages.addSkill)}
          </BusyButton>
        </TooltipWrapper>
      </PageHeader>
      <PageContent tabIndex={0}>
        <SearchContainer
          placeholder={formatMessage(messages.searchSkillsPlaceholder)}
          onSearch={setSearchTerm}
          showCaseSensitive={false}
        >
          <SkillList
            skills={skills}
            error={error}
            onRetry={retry}
            onServer={(isSignedIn && catalog?.skills) || none}
            serverUrl={catalog?.serverUrl}
            hasHoxTools={extensionsList.some(isHoxAdapterExtension)}
            isSignedOut={status?.loggedIn === false}
            searchTerm={shownTerm}
          />
        </SearchContainer>
      </PageContent>
      <Market open={isMarketOpen} onClose={() => setIsMarketOpen(false)} />
    </PageShell>
  )
}
