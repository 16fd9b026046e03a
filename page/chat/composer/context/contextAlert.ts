import type { ReactNode } from 'react'

export enum AlertType {
  Error = 'error',
  Warning = 'warning',
  Info = 'info',
}

/** Something that the composer's meter has to tell. */
export interface ContextAlert {
  type: AlertType
  /** What it is about. */
  message: string
  /** How full the model's context is, in tokens. */
  progress: { current: number; total: number }
  showCompactButton?: boolean
  compactButtonDisabled?: boolean
  onCompact?: () => void
  compactIcon?: ReactNode
}
