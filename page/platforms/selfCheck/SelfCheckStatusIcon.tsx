/*
 * Maps the status of a self-check item to an icon and its colour.
 */
import { CircleAlert, CircleCheck, CircleMinus, CircleX, Wrench } from 'lucide-react'
import { cn } from '../../ui/cn'
import type { SelfCheckItem } from './report'

/**
 * `satisfies` makes a status without an entry a compile error.
 */
const icons = {
  ok: { Icon: CircleCheck, colour: 'text-text-success' },
  fixed: { Icon: Wrench, colour: 'text-text-info' },
  warn: { Icon: CircleAlert, colour: 'text-text-warning' },
  error: { Icon: CircleX, colour: 'text-text-danger' },
  skipped: { Icon: CircleMinus, colour: 'text-text-secondary' },
} satisfies Record<SelfCheckItem['status'], unknown>

/**
 * The icon is hidden from screen readers, so the text beside it has to convey the status.
 */
export function SelfCheckStatusIcon({ status }: { status: SelfCheckItem['status'] }) {
  const { Icon, colour } = icons[status]
  return <Icon aria-hidden className={cn('mt-0.5 size-4 shrink-0', colour)} />
}
