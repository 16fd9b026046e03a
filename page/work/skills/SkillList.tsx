import { CircleAlert, SearchX } from 'lucide-react'
import { memo, type ReactNode, useMemo } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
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
      <Notice title={messages.errorLoadingSkills} text={error} icon={<CircleAlert />}>
        <Button onClick={onRetry}>{formatMessage(messages.tryAgain)}</Button>
      </Notice>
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
    <Notice
      title={messages.noMatchingSkills}
      text={formatMessage(messages.adjustSearchTerms)}
      icon={<SearchX />}
    />
  ) : (
    <Notice title={messages.noSkillsInstalled} text={formatMessage(messages.noSkillsDescription)} />
  )
}

interface NoticeProps {
  title: MessageDescriptor
  text: string
  icon?: ReactNode
  children?: ReactNode
}

const Notice = ({ title, text, icon, children }: NoticeProps) => (
  <div
    role="status"
    className="flex flex-col items-center gap-2 py-16 text-center text-sm [&>svg]:size-10 [&>svg]:text-text-secondary"
  >
    {icon}
    <p className="mt-2 font-medium text-base">{useIntl().formatMessage(title)}</p>
    <p className="mb-2 whitespace-pre-line text-text-quiet [overflow-wrap:anywhere]">{text}</p>
    {children}
  </div>
)

const ListSkeleton = () => (
  <div aria-hidden>
    <SkillGrid skills={[0, 1, 2]}>{(row) => <SkillRowSkeleton key={row} />}</SkillGrid>
  </div>
)
