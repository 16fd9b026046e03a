import type { Recipe } from '../../../protocol/records/recipes'
import { joinCommandLine } from '../../core/extensions/commandLine'

type Extension = NonNullable<Recipe['extensions']>[number]

interface ExtensionCommand {
  name: string
  /** A command line or an address; none for what the application brings along itself. */
  runs?: string
}

/** Variables are a part of the command: some of them name code that runs first. */
function commandOf(extension: Extension): ExtensionCommand {
  const { name } = extension
  if (extension.type === 'streamable_http') return { name, runs: extension.uri }
  if (extension.type !== 'stdio') return { name }
  const { cmd, args, envs = {}, cwd } = extension
  const variables = Object.entries(envs).map(([key, value]) => `${key}=${value}`)
  const lines = [joinCommandLine(cmd, args), ...variables, ...(cwd ? [cwd] : [])]
  return { name, runs: lines.join('\n') }
}

/** What else a recipe starts, besides the agent: its extensions, and the shell for its checks. */
export function listRecipeCommands({ extensions, retry }: Recipe) {
  const checks = retry?.checks.map(({ command }) => command) ?? []
  return {
    extensions: extensions?.map(commandOf) ?? [],
    shell: retry?.on_failure ? [...checks, retry.on_failure] : checks,
  }
}
