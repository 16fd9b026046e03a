import type { ReactNode } from 'react'
import { cn } from '../../ui/cn'

interface Props {
  href: string
  className?: string
  /** Shown in place of the address. */
  children?: ReactNode
}

/** An address that opens outside of the application. */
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
