import type { ReactNode } from 'react'

export enum AlertType {
  Error = 'error',
  Warning = 'warning',
  Info = 'info',
}

/** An alert about the model's context, shown by the composer's meter. */
export interface ContextAlert {
  type: AlertType
  message: string
  /** Used and available tokens. */
  progress: { current: number; total: number }
  showCompactButton?: boolean
  compactButtonDisabled?: boolean
  onCompact?: () => void
  compactIcon?: ReactNode
}
