import type { ReactNode } from 'react'
import { ScreenTitle } from '../../ui/ScreenTitle'
import { ScrollArea } from '../../ui/ScrollArea'
import { BackButton } from '../navigation/BackButton'
import { useNavigationContext } from '../sidebar/NavigationProvider'

// Screens that cover the whole window, including the sidebar, and their layout.

const paths = ['/settings', '/configure-providers', '/about', '/account', '/aqo-account']

export const coversWindow = (path: string): boolean => paths.includes(path)

export const wholeWindow =
  'absolute inset-0 flex animate-[fade-in_200ms_ease-out] bg-background-primary'

interface ColumnProps {
  onClose: () => void
  label?: string
  children?: ReactNode
}

/** A column in place of the sidebar, with the back button. */
export function ScreenColumn({ onClose, label, children }: ColumnProps) {
  const { navWidth } = useNavigationContext()
  return (
    <aside aria-label={label} className="shrink-0 p-2" style={{ width: navWidth }}>
      <div className="flex h-full flex-col gap-1 rounded-xl border border-border-primary px-2">
        <div className="no-drag h-12 shrink-0" />
        <BackButton variant="ghost" className="w-full justify-start px-3" onClick={onClose} />
        {children}
      </div>
    </aside>
  )
}

export const ScreenContent = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="flex h-full min-w-0 flex-1 flex-col pt-14">
    <div className="mx-auto w-full max-w-3xl px-8 pb-6">
      <ScreenTitle>{title}</ScreenTitle>
    </div>
    <ScrollArea className="min-h-0 flex-1">
      <div className="mx-auto w-full max-w-3xl px-8 pb-16">{children}</div>
    </ScrollArea>
  </div>
)
