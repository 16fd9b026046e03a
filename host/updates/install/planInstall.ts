import { bundleOf } from '../../system/macBundle'
import type { RunningApplication } from '../runningApplication'

export type InstallPlan =
  /** Open the file with the system's default program for it. */
  | { kind: 'open' }
  | { kind: 'runInstaller'; args: string[] }
  | { kind: 'replaceBundle'; bundle: string }
  | { kind: 'replaceProgram'; program: string }

/** Decides how a downloaded build replaces the running application. */
export function planInstall(
  file: string,
  {
    platform,
    packaged,
    program,
    appImage,
    isReadOnly,
  }: Pick<RunningApplication, 'platform' | 'packaged' | 'program' | 'appImage' | 'isReadOnly'>,
): InstallPlan {
  // Not silent: only while its progress window is open does Windows postpone a shutdown, which would
  // otherwise cut the installer off between removing the old version and unpacking the new one.
  if (platform === 'win32') return { kind: 'runInstaller', args: ['--updated', '--force-run'] }
  // A development build runs on a runtime that other projects may share, so don't replace that.
  if (!packaged) return { kind: 'open' }
  if (platform === 'darwin') {
    const bundle = bundleOf(program)
    return bundle && !isReadOnly ? { kind: 'replaceBundle', bundle } : { kind: 'open' }
  }
  const isSystemPackage = /\.(deb|rpm)$/i.test(file)
  return isSystemPackage
    ? { kind: 'open' }
    : { kind: 'replaceProgram', program: appImage ?? program }
}
