import type { Recipe } from '../../../../protocol/records/recipes'
import { joinCommandLine } from '../../../core/extensions/commandLine'

type Extension = NonNullable<Recipe['extensions']>[number]

interface ExtensionCommand {
  name: string
  /** Command line or address. Undefined for extensions that ship with the application. */
  runs?: string
}

const listValues = (values: Record<string, string> = {}) =>
  Object.entries(values).map(([key, value]) => `${key}=${value}`)

/**
 * Includes the environment variables, since some of them can make a program run other code, all that
 * a remote extension is sent, and the names of the user's stored secrets that the extension gets.
 */
function commandOf(extension: Extension): ExtensionCommand {
  const { name } = extension
  if (extension.type !== 'stdio' && extension.type !== 'streamable_http') return { name }
  const isRemote = extension.type === 'streamable_http'
  const { envs, env_keys = [] } = extension
  const secrets = isRemote ? [...env_keys, extension.client_secret_key] : env_keys
  const lines = [
    ...(isRemote
      ? [extension.uri, extension.socket, ...listValues(extension.headers)]
      : [joinCommandLine(extension.cmd, extension.args), extension.cwd]),
    ...listValues(envs),
    ...secrets.map((key) => key && `${key}=••••••••`),
  ]
  return { name, runs: lines.filter(Boolean).join('\n') }
}

/**
 * What a recipe runs besides the agent: extensions, the shell commands of its checks, and the files
 * of other recipes, which can have extensions of their own.
 */
export function listCommandsToTrust({ extensions, retry, sub_recipes }: Recipe) {
  const checks = retry?.checks.map(({ command }) => command) ?? []
  return {
    extensions: extensions?.map(commandOf) ?? [],
    shell: retry?.on_failure ? [...checks, retry.on_failure] : checks,
    subRecipes:
      sub_recipes?.map(({ path, values }) => [path, ...listValues(values ?? {})].join('\n')) ?? [],
  }
}
