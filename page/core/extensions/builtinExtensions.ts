import {
  type ConfiguredExtension,
  type ExtensionConfig,
  normalizeExtensionKey,
} from './extensionConfig'

const builtin = (name: string, display_name: string, description: string): ExtensionConfig => ({
  type: 'builtin',
  name,
  display_name,
  description,
  timeout: 300,
  bundled: true,
})

/** Extensions that every configuration has. */
export const builtinExtensionTable = [
  builtin('developer', 'Developer', 'General development tools useful for software engineering.'),
  builtin(
    'computercontroller',
    'Computer Controller',
    "General computer control tools that don't require you to be a developer or engineer.",
  ),
  builtin('autovisualiser', 'Auto Visualiser', 'Data visualization and UI generation tools'),
  builtin('memory', 'Memory', 'Teach qem your preferences as you go.'),
  builtin('tutorial', 'Tutorial', 'Access interactive tutorials and guides'),
]

const isUsersOwn = ({ type }: ExtensionConfig) => type === 'stdio' || type === 'streamable_http'

/**
 * Adds and updates this version's built-in extensions in the configuration. Those that the user has
 * switched off stay off, and a user's own extension of the same name is left alone.
 */
export async function syncBuiltinExtensions(
  extensions: readonly ConfiguredExtension[],
  add: (name: string, config: ExtensionConfig, enabled: boolean) => Promise<void>,
): Promise<void> {
  for (const config of builtinExtensionTable) {
    const { name } = config
    const found = extensions.find((extension) => normalizeExtensionKey(extension.name) === name)
    if (found && (found.bundled || isUsersOwn(found))) continue
    await add(name, config, found?.enabled ?? true)
  }
}
