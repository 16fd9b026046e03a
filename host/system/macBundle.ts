import { accessSync, constants } from 'node:fs'
import { posix } from 'node:path'

/** System tool that registers which links and files an application can open. */
export const lsregister =
  '/System/Library/Frameworks/CoreServices.framework/Frameworks/LaunchServices.framework/Support/lsregister'

/** Path of the `.app` bundle that contains a program, if any. */
export function bundleOf(program: string): string | undefined {
  const bundle = posix.dirname(posix.dirname(posix.dirname(program)))
  return bundle.endsWith('.app') ? bundle : undefined
}

/**
 * Whether this macOS application can't be updated in place: it runs from a disk image, from the
 * temporary folder where macOS starts new downloads, or from a folder without write access.
 */
export function isReadOnlyBundle(): boolean {
  const bundle = process.platform === 'darwin' ? bundleOf(process.execPath) : undefined
  if (!bundle) return false
  try {
    for (const folder of [bundle, posix.dirname(bundle)]) accessSync(folder, constants.W_OK)
    return false
  } catch {
    return true
  }
}
