import { parse, resolve } from 'node:path'

const crashRestart = '--qem-crash-restart'

/** The folder the first window works in: `--dir`, or where the user's terminal stands. */
export function startDirectory(
  args: readonly string[],
  terminal: { attached: boolean; cwd: string },
): string | undefined {
  const named = args.includes('--dir') ? args[args.indexOf('--dir') + 1] : undefined
  if (named) return resolve(terminal.cwd, named)
  const atRoot = parse(terminal.cwd).root === terminal.cwd
  return terminal.attached && !atRoot ? terminal.cwd : undefined
}

/** The first link of the `qem:` scheme among the arguments. */
export function findLink(args: readonly string[]): string | undefined {
  return args.find((arg) => arg.startsWith('qem://'))
}

/** How many crash restarts in a row led to this start. */
export function countCrashRestarts(args: readonly string[]): number {
  for (const arg of args) {
    const count = Number(arg.match(/^--qem-crash-restart=(\d+)$/)?.[1])
    if (count > 0) return count
  }
  return 0
}

/** The arguments of the next start after a crash; that start never hides. */
export function crashRestartArguments(args: readonly string[], count: number): string[] {
  const kept = args.filter(
    (arg) => arg !== '--hidden' && arg !== crashRestart && !arg.startsWith(`${crashRestart}=`),
  )
  return [...kept, `${crashRestart}=${count}`]
}
