import type { AppSettings } from '../../../bridge/settings'
import type { ExternalBackend } from './startExternalLease'

export interface ExternalBackendChoice extends ExternalBackend {
  source: 'env' | 'settings'
  /** Working directory on the backend's machine. */
  workingDir?: string
}

/** The configured external backend for new windows. The environment overrides the settings. */
export function resolveExternalBackend(
  { externalQemd }: Pick<AppSettings, 'externalQemd'>,
  env: NodeJS.ProcessEnv,
): ExternalBackendChoice | undefined {
  const { workingDir } = externalQemd
  if (env.QEM_EXTERNAL_BACKEND) {
    const secret = env.QEM_SERVER__SECRET_KEY
    if (!secret) {
      throw new Error(
        'QEM_SERVER__SECRET_KEY must be set when using QEM_EXTERNAL_BACKEND. Set it to the same value on both the server and the desktop client.',
      )
    }
    const url = env.QEM_EXTERNAL_BACKEND_URL?.trim() || `http://127.0.0.1:${env.QEM_PORT || 3000}`
    return { source: 'env', url, secret, workingDir }
  }
  if (!externalQemd.enabled || !externalQemd.url) return undefined
  const { url, secret, certFingerprint } = externalQemd
  return { source: 'settings', url, secret, certFingerprint, workingDir }
}
