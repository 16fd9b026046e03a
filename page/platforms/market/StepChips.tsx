/*
 * Shows the numbered stages of the market and highlights the current one. The order of `steps`
 * sets the numbers and also decides which chips count as still ahead.
 */
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { aqoMarketMessages as messages } from './messages'

const steps = [
  { id: 'connect', label: messages.stepConnect },
  { id: 'catalog', label: messages.stepCatalog },
  { id: 'installed', label: messages.stepFinish },
] as const

/**
 * Derived from `steps`, so `findIndex` below has a match for each allowed value.
 */
export type MarketStep = (typeof steps)[number]['id']

export function StepChips({ step }: { step: MarketStep }) {
  const { formatMessage } = useIntl()
  // For `catalog` this is 1: chip 0 keeps the plain look, chip 1 is highlighted and chip 2 is
  // dimmed.
  const current = steps.findIndex(({ id }) => id === step)
  return (
    <ol className="flex gap-2 text-xs">
      {steps.map(({ id, label }, at) => (
        <li
          key={id}
          aria-current={at === current ? 'step' : undefined}
          className={cn(
            'rounded-full px-2.5 py-1',
            at === current && 'bg-background-inverse text-text-inverse',
            at > current && 'text-text-quiet opacity-70',
          )}
        >
          {at + 1}. {formatMessage(label)}
        </li>
      ))}
    </ol>
  )
}
