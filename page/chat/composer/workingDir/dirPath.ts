/** Accepts absolute paths of all operating systems, since the agent may run on another machine. */
export const isAbsoluteWorkingDir = (text: string): boolean => /^(\/|\\\\|[a-z]:[\\/])/i.test(text)

export function splitDirForDisplay(dir: string): { name: string; parent: string } {
  const pieces = dir.replace(/[\\/]+$/, '').split(/[\\/]/)
  return { name: pieces.at(-1) || dir, parent: pieces.slice(0, -1).join('/') }
}
