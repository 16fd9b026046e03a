import type { ReactNode } from 'react'

export enum AlertType {
  Error = 'error',
  Warning = 'warning',
  Info = 'info',
}

/** Something that the composer's meter has to tell. */
export interface ContextAlert {
  type: AlertType
  /** Shown when there is no progress to show. */
  message: string
  /** Opens by itself when it is new or has changed. */
  autoShow?: boolean
  /** How full the model's context is, in tokens. */
  progress?: { current: number; total: number }
  showCompactButton?: boolean
  compactButtonDisabled?: boolean
  onCompact?: () => void
  compactIcon?: ReactNode
  /** Hears the fraction at which the context is compacted by itself from now on. */
  onThresholdChange?: (threshold: number) => void
  action?: { text: string; onClick: () => void }
}
