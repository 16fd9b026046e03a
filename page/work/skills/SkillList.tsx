import { CircleAlert, SearchX, Sparkles } from 'lucide-react'
import { memo, useMemo } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { EmptyState } from '../../ui/EmptyState'
import { filterSkills, type KnownSkills } from './arrangeSkills'
import { skillsViewMessages as messages } from './messages'
import { HoxTools, ServerSkills, SignedOutPanel } from './PlatformSkills'
import { SkillCard, SkillCardSkeleton } from './SkillCard'
import { SkillGrid } from './SkillGrid'

interface Props extends Omit<FoundProps, 'installed'> {
  /** Undefined while loading. */
  skills?: FoundProps['installed']
  error?: string
  onRetry: () => void
}

interface FoundProps extends KnownSkills {
  serverUrl?: string
  isSignedOut: boolean
  searchTerm: string
}

/** Skills that match the search, grouped by source, or a message when there are none. */
export function SkillList({ skills, error, onRetry, ...props }: Props) {
  const { formatMessage } = useIntl()
  if (error !== undefined)
    return (
      <EmptyState
        title={formatMessage(messages.errorLoadingSkills)}
        text={error}
        icon={<CircleAlert />}
      >
        <Button onClick={onRetry}>{formatMessage(messages.tryAgain)}</Button>
      </EmptyState>
    )
  return skills ? <FoundList {...props} installed={skills} /> : <ListSkeleton />
}

const FoundList = memo(function FoundList(props: FoundProps) {
  const { installed, onServer, hasHoxTools, serverUrl, isSignedOut, searchTerm } = props
  const intl = useIntl()
  const found = useMemo(
    () => filterSkills({ installed, onServer, hasHoxTools }, searchTerm, intl),
    [installed, onServer, hasHoxTools, searchTerm, intl],
  )
  const hasPlatformSkills = found.onServer.length > 0 || found.hoxTools.length > 0
  return (
    <div className="flex animate-[fade-in_300ms_ease-out] flex-col gap-6">
      {isSignedOut && found.installed.length > 0 && <SignedOutPanel />}
      <ServerSkills skills={found.onServer} serverUrl={serverUrl} />
      <HoxTools groups={found.hoxTools} />
      {hasPlatformSkills && (
        <h2 className="border-border-primary border-t pt-6 font-medium">
          {intl.formatMessage(messages.skillsTitle)}
        </h2>
      )}
      {found.installed.length > 0 ? (
        <SkillGrid items={found.installed} keyOf={({ path }) => path}>
          {({ name, description }) => <SkillCard name={name} description={description} />}
        </SkillGrid>
      ) : (
        <NoneInstalled isSearch={installed.length > 0} />
      )}
    </div>
  )
})

function NoneInstalled({ isSearch }: { isSearch: boolean }) {
  const { formatMessage } = useIntl()
  return isSearch ? (
    <EmptyState
      title={formatMessage(messages.noMatchingSkills)}
      text={formatMessage(messages.adjustSearchTerms)}
      icon={<SearchX />}
    />
  ) : (
    <EmptyState
      icon={<Sparkles />}
      title={formatMessage(messages.noSkillsInstalled)}
      text={formatMessage(messages.noSkillsDescription)}
    />
  )
}

const ListSkeleton = () => (
  <div aria-hidden>
    <SkillGrid items={[0, 1, 2]}>{() => <SkillCardSkeleton />}</SkillGrid>
  </div>
)
