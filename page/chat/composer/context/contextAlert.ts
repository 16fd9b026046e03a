import type { ReactNode } from 'react'
import type { AlertType } from './warningLevels'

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
