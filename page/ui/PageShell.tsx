import type { ComponentProps, ReactNode } from 'react'
import { cn } from './cn'
import { keepScroll } from './keepScroll'
import { ScreenTitle } from './ScreenTitle'
import { ScrollArea } from './ScrollArea'

/** Layout of a whole page: a column as high as the window. */
export function PageShell({
  children,
  removeTopPadding = false,
  backgroundColor = 'bg-background-primary',
}: {
  children: ReactNode
  removeTopPadding?: boolean
  backgroundColor?: string
}) {
  return (
    <div className="h-dvh">
      <div
        className={cn('flex h-full min-w-0 flex-col', backgroundColor, !removeTopPadding && 'pt-8')}
      >
        {children}
      </div>
    </div>
  )
}

/** Classes that centre the content of a page and align all its parts at the same left edge. */
export const pageColumn = 'mx-auto w-full max-w-6xl px-8'

interface HeaderProps {
  title: string
  description: ReactNode
  /** Shown above the title, such as a back button. */
  above?: ReactNode
  /** Buttons of the page. They are on the left, since toasts would cover them on the right. */
  children?: ReactNode
}

/** Title and buttons of a page, which stay in view while its content scrolls. */
export const PageHeader = ({ title, description, above, children }: HeaderProps) => (
  <header className={cn(pageColumn, 'shrink-0 pt-6 pb-6')}>
    {above}
    <ScreenTitle>{title}</ScreenTitle>
    <div className="mt-2 flex max-w-3xl flex-col gap-2 text-pretty text-sm text-text-quiet [overflow-wrap:anywhere]">
      {description}
    </div>
    {children && <div className="mt-4 flex flex-wrap gap-2">{children}</div>}
  </header>
)

type ContentProps = Pick<
  ComponentProps<typeof ScrollArea>,
  'ref' | 'children' | 'handleScroll' | 'tabIndex'
>

export const PageContent = ({ children, ...rest }: ContentProps) => (
  <ScrollArea className="min-h-0 flex-1" {...rest}>
    <div ref={keepScroll} className={cn(pageColumn, 'pb-16')}>
      {children}
    </div>
  </ScrollArea>
)
