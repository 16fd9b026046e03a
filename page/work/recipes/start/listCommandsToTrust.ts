import type { Recipe } from '../../../../protocol/records/recipes'
import { joinCommandLine } from '../../../core/extensions/commandLine'

type Extension = NonNullable<Recipe['extensions']>[number]

interface ExtensionCommand {
  name: string
  /** Command line or address. Undefined for extensions that ship with the application. */
  runs?: string
}

/** Includes the environment variables, since some of them can make a program run other code. */
function commandOf(extension: Extension): ExtensionCommand {
  const { name } = extension
  if (extension.type === 'streamable_http') return { name, runs: extension.uri }
  if (extension.type !== 'stdio') return { name }
  const { cmd, args, envs = {}, cwd } = extension
  const variables = Object.entries(envs).map(([key, value]) => `${key}=${value}`)
  const lines = [joinCommandLine(cmd, args), ...variables, ...(cwd ? [cwd] : [])]
  return { name, runs: lines.join('\n') }
}

/** What a recipe runs besides the agent: extensions, and the shell commands of its checks. */
export function listCommandsToTrust({ extensions, retry }: Recipe) {
  const checks = retry?.checks.map(({ command }) => command) ?? []
  return {
    extensions: extensions?.map(commandOf) ?? [],
    shell: retry?.on_failure ? [...checks, retry.on_failure] : checks,
  }
}
