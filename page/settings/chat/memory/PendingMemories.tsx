import { useIntl } from 'react-intl'
import type { MemoryCategory } from '../../../../bridge/records/files'
import { Button } from '../../../ui/Button'
import { countEntries, isPending, keyOf, targetOf } from './memoryCategories'
import { memoryPanelMessages as messages } from './messages'
import type { useMemory } from './useMemory'

interface Props extends Pick<ReturnType<typeof useMemory>, 'workingDir' | 'change'> {
  categories: readonly MemoryCategory[]
}

/** Memories that the agent proposes, for the user to accept or reject. */
export function PendingMemories({ categories, workingDir, change }: Props) {
  const { formatMessage } = useIntl()
  const pending = categories.filter(isPending)
  const count = countEntries(pending)
  if (count === 0) return null
  return (
    <section
      data-testid="memory-pending"
      className="flex flex-col gap-3 rounded-lg border border-border-warning bg-background-warning/15 p-3"
    >
      <div>
        <h3>{formatMessage(messages.pending, { count })}</h3>
        <p className="mt-0.5 text-text-quiet text-xs">{formatMessage(messages.pendingHint)}</p>
      </div>
      {pending.map((category) => (
        <div key={keyOf(category)}>
          <h4 className="font-mono text-text-quiet text-xs">{targetOf(category)}</h4>
          <ul className="flex flex-col gap-2 pt-1">
            {category.entries.map(({ data }, index) => {
              const { name, isGlobal } = category
              const entry = { category: name, isGlobal, workingDir, index, seen: data }
              const target = targetOf(category)
              return (
                <li key={`${index} ${data}`} className="flex items-start justify-between gap-4">
                  <p className="min-w-0 whitespace-pre-wrap [overflow-wrap:anywhere]">{data}</p>
                  <div className="flex shrink-0 gap-2">
                    <Button
                      size="xs"
                      onClick={() => change(() => hostBridge.memoryPromote({ ...entry, target }))}
                    >
                      {formatMessage(messages.accept)}
                    </Button>
                    <Button
                      size="xs"
                      variant="outline"
                      onClick={() => change(() => hostBridge.memoryDelete(entry))}
                    >
                      {formatMessage(messages.discard)}
                    </Button>
                  </div>
                </li>
              )
            })}
          </ul>
        </div>
      ))}
    </section>
  )
}
