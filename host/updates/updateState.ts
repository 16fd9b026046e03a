import type { UpdateState } from '../../bridge/records/updates'

const initial: UpdateState = {
  downloadStatus: 'idle',
  downloadProgress: 0,
}

let state: UpdateState | null = null
const listeners = new Set<() => void>()

/** Progress of updates, shown by the pages and the tray. Null until the updater has started. */
export const updateState = {
  get: (): UpdateState | null => state,

  subscribe(listener: () => void): () => void {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },

  change(change: Partial<UpdateState>): void {
    state = { ...(state ?? initial), ...change }
    for (const listener of listeners) listener()
  },
}
