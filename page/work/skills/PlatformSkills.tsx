import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import type { AqoSkill } from '../../core/aqo/marketCatalog'
import type { HoxToolGroup } from '../../core/hox/toolGroups'
import { Badge } from '../../ui/Badge'
import { skillsViewMessages as messages } from './messages'
import { SkillCard } from './SkillCard'
import { SkillGrid } from './SkillGrid'

interface HeadProps {
  title: string
  badge?: string
  hint: string
}

const SectionHead = ({ title, badge, hint }: HeadProps) => (
  <div className="flex flex-col gap-1 text-sm">
    <h2 className="flex items-center gap-2 font-medium">
      {title}
      {badge && <Badge>{badge}</Badge>}
    </h2>
    <p className="text-text-quiet">{hint}</p>
  </div>
)

const Section = ({ children, ...head }: HeadProps & { children: ReactNode }) => (
  <section className="flex flex-col gap-3">
    <SectionHead {...head} />
    {children}
  </section>
)

export function SignedOutPanel() {
  const { formatMessage } = useIntl()
  return (
    <div
      data-testid="aqo-skills-signed-out"
      className="rounded-xl border border-border-primary border-dashed p-4"
    >
      <SectionHead
        title={formatMessage(messages.aqoServerSection)}
        badge={formatMessage(messages.aqoSignedOutBadge)}
        hint={formatMessage(messages.aqoSignedOutHint)}
      />
    </div>
  )
}

export function ServerSkills({
  skills,
  serverUrl,
}: {
  skills: readonly AqoSkill[]
  serverUrl?: string
}) {
  const { formatMessage } = useIntl()
  if (skills.length === 0) return null
  return (
    <Section
      title={formatMessage(messages.aqoServerSection)}
      badge={serverUrl?.replace(/^https?:\/\//, '')}
      hint={formatMessage(messages.aqoServerHint)}
    >
      <SkillGrid items={skills}>
        {({ name, kind, desc }) => (
          <SkillCard
            name={name}
            description={desc}
            badges={
              <>
                {kind && <Badge>{kind}</Badge>}
                <Badge>{formatMessage(messages.aqoServerBadge)}</Badge>
              </>
            }
          />
        )}
      </SkillGrid>
    </Section>
  )
}

export function HoxTools({ groups }: { groups: readonly HoxToolGroup[] }) {
  const { formatMessage } = useIntl()
  if (groups.length === 0) return null
  return (
    <Section
      title={formatMessage(messages.hoxToolsSection)}
      badge="hox-mcp"
      hint={formatMessage(messages.hoxToolsHint)}
    >
      <SkillGrid items={groups} keyOf={({ slug }) => slug}>
        {({ slug, label, tools }) => (
          <SkillCard
            name={formatMessage(label)}
            description={tools.join(' · ')}
            badges={<Badge>/hox:{slug}</Badge>}
            isCode
          />
        )}
      </SkillGrid>
    </Section>
  )
}
