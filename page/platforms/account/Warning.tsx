import { TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'

/** Only the icon has the warning colour, as text in that colour would be hard to read. */
export const Warning = ({ children }: { children: ReactNode }) => (
  <p role="status" className="flex items-start gap-2 text-sm">
    <TriangleAlert aria-hidden className="mt-0.5 size-4 shrink-0 text-text-warning" />
    <span className="min-w-0">{children}</span>
  </p>
)
