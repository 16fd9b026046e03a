/*
 * Shows the outcome of an attempt, with icon, colour and role chosen by its kind. A refusal is an
 * `alert`, which screen readers announce at once, while a `status` waits its turn. Only a refusal
 * colours the text as well as the icon.
 */
import { CircleAlert, CircleCheck, Info } from 'lucide-react'
import { cn } from '../../../ui/cn'
import { bringIntoView } from '../../bringIntoView'
import type { Outcome } from './connectAndLogOut'

const looks = {
  ok: { icon: CircleCheck, colour: 'text-text-success', role: 'status' },
  info: { icon: Info, colour: 'text-text-info', role: 'status' },
  refused: { icon: CircleAlert, colour: 'text-text-danger', role: 'alert' },
}

export function OutcomeLine({ outcome: { kind, text } }: { outcome: Outcome }) {
  const { icon: Icon, colour, role } = looks[kind]
  return (
    <p
      role={role}
      ref={bringIntoView}
      className={cn('flex items-start gap-2 text-sm', kind === 'refused' && colour)}
    >
      <Icon aria-hidden className={`mt-0.5 size-4 shrink-0 ${colour}`} />
      <span className="min-w-0 [overflow-wrap:anywhere]">{text}</span>
    </p>
  )
}
