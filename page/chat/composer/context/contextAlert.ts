import type { AlertType } from './warningLevels'

/** What the composer's meter tells about the model's context. */
export interface ContextAlert {
  type: AlertType
  message: string
  /** Used and available tokens. */
  progress: { current: number; total: number }
  /** False while there is nothing to compact or the agent is working. */
  canCompact: boolean
  onCompact: () => void
}
