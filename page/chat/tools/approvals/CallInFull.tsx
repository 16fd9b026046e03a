import { useIntl } from 'react-intl'
import { toTextPages } from '../../../core/chat/textPages'
import { revealLine, revealText } from '../../../core/consent/revealText'
import { verbatimBox } from '../../../core/consent/Verbatim'
import { LongText } from '../sections/LongText'

const toText = (value: unknown): string =>
  typeof value === 'string' ? value : JSON.stringify(value, null, 2)

/** Complete arguments of a tool call, so that the user knows what will run before allowing it. */
export function CallInFull({ args }: { args: Record<string, unknown> }) {
  const intl = useIntl()
  return (
    <dl data-runs className="flex flex-col gap-2">
      {Object.entries(args).map(([name, value]) => (
        <div key={name}>
          <dt className="wrap-anywhere text-muted text-xs">{revealLine(name, intl)}</dt>
          <dd className={`${verbatimBox} mt-0.5`}>
            <LongText pages={toTextPages(revealText(toText(value), intl))} />
          </dd>
        </div>
      ))}
    </dl>
  )
}
