import { posix } from 'node:path'

/** Tells macOS what a bundle can open. */
export const lsregister =
  '/System/Library/Frameworks/CoreServices.framework/Frameworks/LaunchServices.framework/Support/lsregister'

/** The installed application that a program belongs to; nothing when it lies in no bundle. */
export function bundleOf(program: string): string | undefined {
  const bundle = posix.dirname(posix.dirname(posix.dirname(program)))
  return bundle.endsWith('.app') ? bundle : undefined
}
