import { z } from 'zod'
import type {
  ConfigExtensionEntry,
  WireExtensionConfig,
} from '../../../protocol/records/extensions'
import { recipeExtension } from '../../../protocol/records/recipeExtensions'
import { configuration } from '../state/configuration'
import { isInstalled } from '../state/programs'
import { extensionName, toWireExtension } from './entries'

interface Configured {
  extensions: ConfigExtensionEntry[]
  warnings: string[]
}

/** Skips unusable entries with a warning, since config.yaml is edited by hand too. */
export function configuredExtensions(): Configured {
  const configured: Configured = { extensions: [], warnings: [] }
  for (const [configKey, stored] of Object.entries(configuration.read().extensions)) {
    const entry = recipeExtension.safeParse(stored)
    if (entry.success) {
      const extension = toWireExtension(entry.data)
      configured.extensions.push({ extension, enabled: stored.enabled === true, configKey })
    } else {
      const reason = z.prettifyError(entry.error)
      configured.warnings.push(`The extension "${configKey}" in config.yaml is unusable: ${reason}`)
    }
  }
  return configured
}

export const enabledExtensions = (): WireExtensionConfig[] =>
  configuredExtensions().extensions.flatMap(({ extension, enabled }) => (enabled ? extension : []))

/**
 * The load result of each extension, for the window to show. MCP servers aren't started: they only
 * fail when their command isn't installed.
 */
export function extensionResults(extensions: WireExtensionConfig[]) {
  return extensions.map((extension) => {
    const name = extensionName(extension)
    if (extension.type !== 'mcp') return { name, success: true }
    const { server } = extension
    if ('command' in server && server.command && !isInstalled(server.command)) {
      const error = `Failed to spawn "${server.command}": No such file or directory`
      return { name, success: false, error }
    }
    return { name, success: false, skipped: true }
  })
}
