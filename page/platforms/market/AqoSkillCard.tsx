import { memo } from 'react'
import { useIntl } from 'react-intl'
import type { AqoSkill } from '../../core/aqo/marketCatalog'
import { Badge } from '../../ui/Badge'
import { aqoMarketMessages as messages } from './messages'

/** `content-visibility` skips rendering out of view: a catalogue can have thousands of skills. */
export const AqoSkillCard = memo(function AqoSkillCard({ skill }: { skill: AqoSkill }) {
  const { name, kind, desc, input, example } = skill
  return (
    <li className="flex flex-col gap-2 rounded-lg border border-border-primary p-3 text-sm [contain-intrinsic-height:auto_90px] [content-visibility:auto]">
      <div className="flex items-center gap-2">
        <h3 title={name} className="truncate font-medium">
          {name}
        </h3>
        {kind && <Badge>{kind}</Badge>}
      </div>
      <p className="line-clamp-3 text-text-quiet">{desc}</p>
      {(input || example) && <Usage input={input} example={example} />}
    </li>
  )
})

function Usage({ input, example }: Pick<AqoSkill, 'input' | 'example'>) {
  const { formatMessage } = useIntl()
  return (
    <details className="[overflow-wrap:anywhere]">
      <summary className="w-fit cursor-pointer rounded-sm text-text-quiet text-xs">
        {formatMessage(messages.inputFormat)} / {formatMessage(messages.example)}
      </summary>
      {input && <p className="mt-2 whitespace-pre-wrap">{input}</p>}
      {example && (
        <pre className="mt-2 whitespace-pre-wrap rounded-md bg-background-secondary p-2 font-mono text-xs">
          {example}
        </pre>
      )}
    </details>
  )
}
