import { parse, resolve } from 'node:path'

/** Working directory given by `--dir`. */
export function namedDirectory(args: readonly string[], cwd: string): string | undefined {
  const named = args.includes('--dir') ? args[args.indexOf('--dir') + 1] : undefined
  return named ? resolve(cwd, named) : undefined
}

/** Working directory of the first window: `--dir`, or the terminal's current folder. */
export function startDirectory(
  args: readonly string[],
  terminal: { attached: boolean; cwd: string },
): string | undefined {
  const named = namedDirectory(args, terminal.cwd)
  if (named) return named
  const atRoot = parse(terminal.cwd).root === terminal.cwd
  return terminal.attached && !atRoot ? terminal.cwd : undefined
}
