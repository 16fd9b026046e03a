import { InstallLinkError } from './installLinkError'

/** The programs that an install link may start. */
const allowedPrograms = ['cu', 'docker', 'jbang', 'npx', 'uvx', 'qem', 'npx.cmd']

/**
 * The option that makes npx run any shell command, in all its spellings: `-c`, `-yc`, `--call`,
 * `--call=…`.
 */
const npxCall = /^(--?(c|call)|-[a-z]+c)(=|$)/i

/** Throws unless an install link may run this command. */
export function validateExtensionCommand(cmd: string, args: readonly string[]): void {
  if (!allowedPrograms.includes(cmd)) {
    throw new InstallLinkError(
      'Invalid Command',
      `Invalid command: ${cmd}. Only ${allowedPrograms.join(', ')} are allowed.`,
    )
  }
  if (/^npx(\.cmd)?$/.test(cmd) && args.some((arg) => npxCall.test(arg))) {
    throw new InstallLinkError('Security Risk', 'npx with -c argument can lead to code injection')
  }
}
