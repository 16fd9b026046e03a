/**
 * The command that starts a backend program. Windows ignores the first line of a script, so scripts
 * (the development agent, backends in tests) are run with Node there.
 */
export function programCommand(
  program: string,
  args: readonly string[],
  platform = process.platform,
  env: Record<string, string | undefined> = process.env,
): [command: string, args: string[]] {
  if (platform !== 'win32' || /\.exe$/i.test(program)) return [program, [...args]]
  // The desktop runtime's own executable isn't Node, but npm passes on the path of Node.
  return [env.npm_node_execpath || process.execPath, [program, ...args]]
}
