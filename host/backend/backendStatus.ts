import type { BackendStatus } from '../../bridge/records/backend'

const local: BackendStatus = { mode: 'local', url: null, kind: 'ok', message: null }
let current = local

/** How the backend of the latest window came out; pages read it to explain a failure. */
export const backendStatus = {
  get: (): BackendStatus => current,
  set(status: BackendStatus): void {
    current = status
  },
  setLocal(): void {
    current = local
  },
}
