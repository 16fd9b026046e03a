/**
 * The command that starts a backend program. Windows can't run a script by its first line, so Node
 * runs it there: the development agent and the backends of tests are scripts.
 */
export function programCommand(
  program: string,
  args: readonly string[],
  platform = process.platform,
  env: Record<string, string | undefined> = process.env,
): [command: string, args: string[]] {
  if (platform !== 'win32' || /\.exe$/i.test(program)) return [program, [...args]]
  // Under the desktop runtime the process's own program isn't Node; npm tells where Node is.
  return [env.npm_node_execpath || process.execPath, [program, ...args]]
}
