import { compareSemver } from '../../bridge/versions'

interface Releases {
  running: string
  /** Release that the user requested, which is kept even if it is older. */
  chosen?: string
  /** False after a check without a newer release: this one was installed already or withdrawn. */
  isOffered: boolean
}

/**
 * Whether to delete a downloaded release instead of installing it. A version that can't be compared
 * counts as newer than the running one.
 */
export function isStaleDownload(
  version: string | undefined,
  { running, chosen, isOffered }: Releases,
): boolean {
  if (version !== undefined && version === chosen) return false
  return !isOffered || (version !== undefined && (compareSemver(version, running) ?? 1) <= 0)
}
