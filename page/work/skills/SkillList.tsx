import { CircleAlert, SearchX, Sparkles } from 'lucide-react'
import { memo, useMemo } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { EmptyState } from '../../ui/EmptyState'
import { findSkills, type KnownSkills } from './findSkills'
import { skillsViewMessages as messages } from './messages'
import { HoxTools, ServerSkills, SignedOutPanel } from './PlatformSkills'
import { SkillGrid } from './SkillGrid'
import { SkillRow, SkillRowSkeleton } from './SkillRow'
import type { InstalledSkills } from './useInstalledSkills'

interface Props extends InstalledSkills, Omit<KnownSkills, 'installed'> {
  serverUrl?: string
  isSignedOut: boolean
  searchTerm: string
  onRetry: () => void
}

/** What the search finds of each origin, or why there is nothing to see. */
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

type FoundProps = Omit<Props, keyof InstalledSkills | 'onRetry'> & KnownSkills

const FoundList = memo(function FoundList(props: FoundProps) {
  const { installed, onServer, hasHoxTools, serverUrl, isSignedOut, searchTerm } = props
  const intl = useIntl()
  const found = useMemo(
    () => findSkills({ installed, onServer, hasHoxTools }, searchTerm, intl),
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
        <SkillGrid skills={found.installed}>
          {({ path, name, description }) => (
            <SkillRow key={path} name={name} description={description} />
          )}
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
    <SkillGrid skills={[0, 1, 2]}>{(row) => <SkillRowSkeleton key={row} />}</SkillGrid>
  </div>
)
