import { loadSettings } from '../../settings/settings'
import { resolveExternalBackend } from './resolveExternalBackend'

/** Whether new windows use an external backend in place of a local one. */
export function usesExternalBackend(): boolean {
  try {
    return resolveExternalBackend(loadSettings(), process.env) !== undefined
  } catch {
    // An external backend is configured, though incompletely.
    return true
  }
}
