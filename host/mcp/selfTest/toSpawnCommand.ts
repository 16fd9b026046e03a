interface SpawnCommand {
  cmd: string
  args: string[]
  shell: boolean
}

/** Windows can only spawn executables directly; scripts such as npx.cmd need a shell. */
export function toSpawnCommand(
  cmd: string,
  args: string[],
  platform = process.platform,
): SpawnCommand {
  if (platform !== 'win32' || /\.(exe|com)$/i.test(cmd)) return { cmd, args, shell: false }
  const quote = (part: string) =>
    part === '' || /[\s"&|<>^]/.test(part) ? `"${part.replaceAll('"', '""')}"` : part
  return { cmd: [cmd, ...args].map(quote).join(' '), args: [], shell: true }
}
