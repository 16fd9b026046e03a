import type { ReactNode } from 'react'
import { cn } from '../../ui/cn'

interface Props {
  href: string
  className?: string
  /** Text of the link; by default its address. */
  children?: ReactNode
}

/** A link that opens in the browser. */
export function ExternalLink({ href, className, children = href }: Props) {
  return (
    <a
      href={href}
      onClick={(event) => {
        event.preventDefault()
        void hostBridge.openExternal(href)
      }}
      className={cn('text-text-primary underline underline-offset-4', className)}
    >
      {children}
    </a>
  )
}
