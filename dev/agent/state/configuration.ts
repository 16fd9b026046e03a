import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { parse, stringify } from 'yaml'
import { z } from 'zod'
import { jsonMap } from '../../../protocol/kinds'
import { toolPermissionRule } from '../../../protocol/records/tools'
import { configFolder } from './folders'
import { recordFile } from './recordFile'

const configPath = join(configFolder, 'config.yaml')

const configurationRecord = z.looseObject({
  QEM_PROVIDER: z.string().optional(),
  QEM_MODEL: z.string().optional(),
  /** By key; each an extension with `enabled`. */
  extensions: z.record(z.string(), jsonMap).default({}),
  slash_commands: z.record(z.string(), z.string()).default({}),
})

/** Everything that may be read aloud: values, extensions, the recipes' slash commands. */
export const configuration = recordFile(
  configPath,
  configurationRecord,
  {},
  { format: { parse: (text) => parse(text) ?? {}, stringify: (value) => stringify(value) } },
)

/** How a stored secret looks to windows. */
export const mask = '••••••••'

export const secrets = recordFile(join(configFolder, 'secrets.json'), jsonMap, {}, { mode: 0o600 })

/** Without a value it removes the one that is there. */
export function storeValue(
  { name, secret }: { name: string; secret: boolean },
  value?: unknown,
): void {
  const store = secret ? secrets : configuration
  store.change((values: Record<string, unknown>) => {
    if (value === undefined) delete values[name]
    else values[name] = value
  })
}

/** The user's rule for a tool, by the tool's full name. */
export const toolRules = recordFile(
  join(configFolder, 'permissions.json'),
  z.record(z.string(), toolPermissionRule),
  {},
)

/** Gives the first start of all a provider and tools, so that it can chat at once. */
export function settleFirstConfiguration(first: z.input<typeof configurationRecord>): void {
  if (existsSync(configPath)) return
  configuration.change((config) => {
    if (!config.QEM_PROVIDER) Object.assign(config, first)
  })
}
