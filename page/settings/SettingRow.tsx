import type { ReactNode } from 'react'

interface Props {
  title: ReactNode
  description?: ReactNode
  /** The control, at the right end of the row. */
  children?: ReactNode
}

export const SettingRow = ({ title, description, children }: Props) => (
  <div className="flex items-center justify-between gap-4">
    <div className="min-w-0">
      <h3 className="text-sm">{title}</h3>
      {description && <div className="mt-0.5 text-text-quiet text-xs">{description}</div>}
    </div>
    {children}
  </div>
)
