/*
 * Shows a title button that opens and closes the content below it. The open state is local and
 * starts closed, so sections can be nested, as in the voice settings, and each opens on its own.
 */
import { ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { cn } from '../../../ui/cn'
import { Reveal } from '../../Reveal'

interface Props {
  title: string
  children: ReactNode
}

/** A collapsible section for settings that few people need. */
export function Disclosure({ title, children }: Props) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <div>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
        className="flex cursor-pointer items-center gap-1.5 text-sm"
      >
        <ChevronRight className={cn('size-4 transition-transform', isOpen && 'rotate-90')} />
        {title}
      </button>
      <Reveal isOpen={isOpen}>
        <div className="flex flex-col gap-4 pt-4">{children}</div>
      </Reveal>
    </div>
  )
}
