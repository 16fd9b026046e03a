import type { ReactNode } from 'react'
import { cn } from '../../ui/cn'

interface Props {
  header?: ReactNode
  children: ReactNode
  onClick: () => void
  testId: string
  borderStyle?: 'solid' | 'dashed'
}

/**
 * A card that can be clicked anywhere. The button inside needs no handler, as its clicks bubble up.
 */
export const CardContainer = ({ header, children, onClick, testId, borderStyle }: Props) => (
  // biome-ignore lint/a11y/noStaticElementInteractions: the button in the card is for the keyboard
  // biome-ignore lint/a11y/useKeyWithClickEvents: likewise
  <div
    data-testid={testId}
    onClick={onClick}
    className={cn(
      'flex h-40 cursor-pointer flex-col justify-between gap-2 rounded-xl border border-border-primary p-3 transition-[border-color,box-shadow] hover:border-border-tertiary hover:shadow-md',
      borderStyle === 'dashed' && 'border-dashed',
    )}
  >
    {header}
    {children}
  </div>
)
