/*
 * Shows the platform's current figures with a refresh button, and below them some lines of text.
 * `useEcosystem` loads the data, `pickFigures` chooses the tiles and `describeEcosystem` writes
 * the lines. Once figures have been loaded they stay on screen through later reloads and failures,
 * so the loading and failure texts appear only while there is no data at all.
 */
import { RefreshCw } from 'lucide-react'
import { Button } from '../../../../ui/Button'
import { cn } from '../../../../ui/cn'
import { toOrigin } from '../aqoLinks'
import { useWords } from '../useWords'
import { describeEcosystem } from './describeEcosystem'
import { grouped } from './numbers'
import { pickFigures } from './pickFigures'
import { useEcosystem } from './useEcosystem'

interface Props {
  /**
   * As the user typed it, possibly without a scheme or still incomplete.
   */
  server: string
  /**
   * Affects only what is displayed: up to 8 tiles instead of 4, and more detail in the text. It is
   * not passed to the hook, so a change does not itself cause a reload.
   */
  loggedIn: boolean
}

/** Live figures of the platform. */
export function AqoEcosystemStrip({ server, loggedIn }: Props) {
  const say = useWords()
  const { data, hasFailed, isLoading, refresh } = useEcosystem(toOrigin(server))
  // Serves as both tooltip and accessible name, since the button contains nothing but an icon.
  const label = say({ en: 'Refresh now', zh: '立即刷新' })
  return (
    <section className="flex flex-col gap-2 rounded-md bg-background-secondary px-3 py-2 text-xs">
      <header className="flex items-center gap-2 text-text-quiet">
        <h3 className="font-medium text-sm text-text-primary">
          {say({ en: 'Kestro ecosystem · live', zh: 'Quon生态 · 实时' })}
        </h3>
        {data?.cut && say({ en: `updated ${data.cut}`, zh: `${data.cut} 更新` })}
        <Button
          variant="ghost"
          size="xs"
          shape="round"
          className="ml-auto"
          aria-label={label}
          title={label}
          onClick={refresh}
        >
          <RefreshCw className={isLoading ? 'animate-spin' : undefined} />
        </Button>
      </header>
      {data ? (
        <>
          <dl className="grid grid-cols-2 gap-x-3 gap-y-2 sm:grid-cols-4">
            {pickFigures(data, loggedIn).figures.map(({ lab, raw, disp, unit, sub }) => (
              <div key={lab} title={sub || undefined}>
                <dt className="text-text-quiet">{lab}</dt>
                <dd className="font-medium text-base tabular-nums">
                  {disp || grouped(raw)}
                  {unit && <span className="ml-1 font-normal text-xs">{unit}</span>}
                </dd>
              </div>
            ))}
          </dl>
          <div className="flex flex-wrap gap-x-4 gap-y-0.5 text-text-quiet">
            {describeEcosystem(data, loggedIn, say).map((line) => (
              <p key={line}>{line}</p>
            ))}
          </div>
        </>
      ) : (
        // While loading as high as the figures, so that nothing below moves.
        <p role="status" className={cn('text-text-quiet', !hasFailed && 'h-20.5')}>
          {hasFailed
            ? say({
                en: 'Ecosystem stats are unavailable right now',
                zh: '生态数据暂不可用',
              })
            : say({ en: 'Loading ecosystem stats…', zh: '正在读取Quon生态数据…' })}
        </p>
      )}
    </section>
  )
}
