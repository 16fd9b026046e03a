import { parse, resolve } from 'node:path'

/** The folder that follows `--dir`. */
export function namedDirectory(args: readonly string[], cwd: string): string | undefined {
  const named = args.includes('--dir') ? args[args.indexOf('--dir') + 1] : undefined
  return named ? resolve(cwd, named) : undefined
}

/** The folder the first window works in: `--dir`, or where the user's terminal stands. */
export function startDirectory(
  args: readonly string[],
  terminal: { attached: boolean; cwd: string },
): string | undefined {
  const named = namedDirectory(args, terminal.cwd)
  if (named) return named
  const atRoot = parse(terminal.cwd).root === terminal.cwd
  return terminal.attached && !atRoot ? terminal.cwd : undefined
}

/** The first link of the `qem:` scheme among the arguments. */
export function findLink(args: readonly string[]): string | undefined {
  return args.find((arg) => arg.startsWith('qem://'))
}

/**
 * The arguments of a second start, for a start of its own. The runtime has changed their order, so
 * that the folder may no longer follow its `--dir`.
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
 * The arguments of a start by which the application comes back. It shows itself, also when the
 * system had begun this run in the background, and a link has already had its window.
 */
export function restartArguments(args: readonly string[], crashes = 0): string[] {
  const kept = args.filter((arg) => !/^(--hidden$|--qem-crash-restart(=|$)|qem:\/\/)/.test(arg))
  return crashes > 0 ? [...kept, `--qem-crash-restart=${crashes}`] : kept
}
