/** First `qem:` link among the arguments. */
export function findLink(args: readonly string[]): string | undefined {
  return args.find((arg) => arg.startsWith('qem://'))
}

/**
 * Arguments for a new start that does what a second instance was asked to do. The runtime reorders
 * arguments, so `--dir` is put back in front of its folder.
 */
export function secondStartArguments(args: readonly string[], dir: string | undefined): string[] {
  return dir ? [...args.filter((arg) => arg !== '--dir'), '--dir', dir] : [...args]
}

/** How many crash restarts in a row led to this start. */
export function countCrashRestarts(args: readonly string[]): number {
  for (const arg of args) {
    const count = Number(arg.match(/^--qem-crash-restart=(\d+)$/)?.[1])
    if (count > 0) return count
  }
  return 0
}

/**
 * Arguments for restarting the application: without `--hidden`, because a restart shows a window,
 * and without the link, which has already been opened.
 */
export function restartArguments(args: readonly string[], crashes = 0): string[] {
  const kept = args.filter((arg) => !/^(--hidden$|--qem-crash-restart(=|$)|qem:\/\/)/.test(arg))
  return crashes > 0 ? [...kept, `--qem-crash-restart=${crashes}`] : kept
}
