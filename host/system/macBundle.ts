import { accessSync, constants } from 'node:fs'
import { posix } from 'node:path'

/** Tells macOS what a bundle can open. */
export const lsregister =
  '/System/Library/Frameworks/CoreServices.framework/Frameworks/LaunchServices.framework/Support/lsregister'

/** The installed application that a program belongs to; nothing when it lies in no bundle. */
export function bundleOf(program: string): string | undefined {
  const bundle = posix.dirname(posix.dirname(posix.dirname(program)))
  return bundle.endsWith('.app') ? bundle : undefined
}

/**
 * Whether the running macOS application lies where this user can't replace it: on its disk image, in
 * the temporary place from which macOS starts new downloads, or in a folder of the administrator.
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
