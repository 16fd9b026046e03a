import { CircleCheck, CircleX, Clock, LoaderCircle } from 'lucide-react'
import { cn } from '../../../ui/cn'
import type { DelegatePhase } from './delegateGroup'

const icons = {
  queued: [Clock, 'text-text-secondary'],
  running: [LoaderCircle, 'animate-spin text-blue-500'],
  returned: [CircleCheck, 'text-green-600 dark:text-green-400'],
  failed: [CircleX, 'text-red-600 dark:text-red-400'],
} as const

export function DelegatePhaseIcon({ phase }: { phase: DelegatePhase }) {
  const [Icon, look] = icons[phase]
  return <Icon aria-hidden="true" className={cn('size-3 shrink-0', look)} />
}
