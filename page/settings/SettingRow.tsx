import type { ReactNode } from 'react'

interface Props {
  title: ReactNode
  description?: ReactNode
  /** The control, at the right end of the row, or below the texts if there is too little room. */
  children?: ReactNode
}

export const SettingRow = ({ title, description, children }: Props) => (
  <div className="flex flex-wrap items-center justify-end gap-x-4 gap-y-2">
    <div className="min-w-0 flex-1 basis-44">
      <h3 className="text-sm">{title}</h3>
      {description && <div className="mt-0.5 text-text-quiet text-xs">{description}</div>}
    </div>
    {children}
  </div>
)
