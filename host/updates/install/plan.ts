import { bundleOf } from '../../system/macBundle'
import type { RunningApplication } from '../application'

export type InstallPlan =
  /** The system knows what to do with the file. */
  | { kind: 'open' }
  | { kind: 'runInstaller'; args: string[] }
  | { kind: 'replaceBundle'; bundle: string }
  | { kind: 'replaceProgram'; program: string }

/** How a downloaded build takes the place of the running application. */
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
  if (platform === 'win32') return { kind: 'runInstaller', args: ['/S', '--force-run'] }
  // The program of a development build is the runtime, which other projects may share.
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
