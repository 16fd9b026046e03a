export type SilentCommandTip = 'plainProgress' | 'sshTty' | 'silentTransfer' | 'pipedTail'

/** Returns the rest of the line after each call of a program. Ignores names like `ssh-keygen`. */
const argumentsOf = (program: string, command: string) =>
  [...command.matchAll(new RegExp(String.raw`(?<![\w.-])${program}(?![\w-])(.*)`, 'g'))].map(
    (match) => match[1] ?? '',
  )

const tests: Record<SilentCommandTip, (command: string) => boolean> = {
  plainProgress: (command) =>
    /\b(docker|podman|nerdctl|buildctl|buildx)\b.*\bbuildx?\b|\bbuildx\b/i.test(command) &&
    !/--progress[=\s]+plain|BUILDKIT_PROGRESS=plain/i.test(command),
  sshTty: (command) =>
    argumentsOf('ssh', command).some((rest) => !/\s-tt?(?=\s|$)/.test(rest.split(/["']/)[0] ?? '')),
  silentTransfer: (command) =>
    argumentsOf('scp', command).some((rest) => !/\s-[a-z]*v[a-z]*(?=\s|$)/i.test(rest)) ||
    argumentsOf('rsync', command).some((rest) => !/--progress|--info[=\s]+progress/.test(rest)),
  pipedTail: (command) =>
    command
      .replaceAll('||', ' ')
      .split('|')
      .slice(1)
      .some((segment) => /^\s*(tail|head)\b/.test(segment)),
}

/** Finds reasons in a command why its log may stay empty. */
export const analyzeSilentCommand = (command: string): SilentCommandTip[] =>
  (Object.keys(tests) as SilentCommandTip[]).filter((tip) => tests[tip](command))
