import { toTextPages } from '../../../core/chat/textPages'
import { showHiddenCharacters } from '../../../core/showHiddenCharacters'
import { LongText } from '../sections/LongText'

const toText = (value: unknown): string =>
  typeof value === 'string' ? value : JSON.stringify(value, null, 2)

/** All that a tool is to be called with: who allows it must see every letter of it. */
export const CallInFull = ({ args }: { args: Record<string, unknown> }) => (
  <dl className="flex flex-col gap-2">
    {Object.entries(args).map(([name, value]) => (
      <div key={name}>
        <dt className="wrap-anywhere text-muted text-xs">{showHiddenCharacters(name)}</dt>
        <dd className="mt-0.5 rounded-md bg-background-secondary px-2.5 py-1.5">
          <LongText pages={toTextPages(showHiddenCharacters(toText(value)))} />
        </dd>
      </div>
    ))}
  </dl>
)
