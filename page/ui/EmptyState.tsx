import type { ReactNode } from 'react'

interface Props {
  icon?: ReactNode
  title: string
  text?: string
  /** Buttons for what the user can do next. */
  children?: ReactNode
}

/** Shown instead of an empty list, with the reason why it is empty. */
export const EmptyState = ({ icon, title, text, children }: Props) => (
  <div
    role="status"
    className="flex animate-[fade-in_300ms_ease-out] flex-col items-center gap-2 px-8 py-16 text-center text-sm [&>svg]:size-10 [&>svg]:text-text-secondary"
  >
    {icon}
    <p className="mt-2 font-medium text-base">{title}</p>
    {text && (
      <p className="mb-2 whitespace-pre-line text-text-quiet [overflow-wrap:anywhere]">{text}</p>
    )}
    {children}
  </div>
)
