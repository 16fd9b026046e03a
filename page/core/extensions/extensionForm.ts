/*
 * Converts an extension's configuration into the state of its form and back. Going in, program and
 * arguments become one line of text, and variables and headers become rows. Going back is not a
 * full inverse: the values of variables, `enabled`, `bundled` and the installation notes are not
 * in the result. Whoever saves a form has to take what it needs of these from the form state.
 */
import type { KeyValueRow } from '../../ui/keyValues/keyValueRows'
import { joinCommandLine, parseCommandLine } from './commandLine'
import type { ConfiguredExtension, ExtensionConfig } from './extensionConfig'

/** An extension as edited in its form. */
export interface ExtensionFormState {
  name: string
  description: string
  type: 'stdio' | 'streamable_http' | 'builtin'
  /** Program and arguments as one line of text. */
  cmd?: string
  endpoint?: string
  enabled: boolean
  /** In seconds; a string while the user types. */
  timeout?: number | string
  /** Rows marked as edited have values that are stored when the form is saved. */
  envVars: readonly KeyValueRow[]
  /**
   * Unlike those of variables, header values are saved in the configuration itself, whether or not
   * a row is marked as edited.
   */
  headers: readonly KeyValueRow[]
  installation_notes?: string
  available_tools?: string[]
  socket?: string
  client_id?: string
  client_secret_key?: string
  scopes?: string[]
}

/** Stands for a stored secret, which the page never gets to see. */
export const maskedValue = '••••••••'

export const defaultExtensionFormState = (): ExtensionFormState => ({
  name: '',
  description: '',
  type: 'stdio',
  cmd: '',
  endpoint: '',
  enabled: true,
  timeout: 300,
  envVars: [],
  headers: [],
})

const toRows = (values: Record<string, string> = {}, isEdited: boolean) =>
  Object.entries(values).map(([key, value]) => ({ key, value, isEdited }))

const nonEmpty = <Item>(items?: Item[] | null) => (items?.length ? items : undefined)

/**
 * `enabled` is optional because an extension that isn't configured yet, such as one from an
 * install link, has no such state. It then counts as enabled.
 */
type Editable = ExtensionConfig & Partial<Pick<ConfiguredExtension, 'enabled'>>

export function extensionConfigToFormState(config: Editable): ExtensionFormState {
  const form: ExtensionFormState = {
    name: config.name,
    description: config.description ?? '',
    type: config.type === 'platform' ? 'stdio' : config.type,
    enabled: config.enabled ?? true,
    timeout: 'timeout' in config ? (config.timeout ?? undefined) : undefined,
    envVars: [],
    headers: [],
    installation_notes: config.installation_notes,
    available_tools: nonEmpty(config.available_tools),
  }
  if (config.type === 'stdio' || config.type === 'streamable_http') {
    const names = config.env_keys ?? []
    // Not marked as edited, or the mask itself would be stored as the secret's value.
    const secrets = names.map((key) => ({ key, value: maskedValue, isEdited: false }))
    // A name in both places gets only its masked row. With `envs` {A: '1', B: '2'} and `env_keys`
    // ['B'], the rows are A with '1' and B with the mask. Plain rows count as edited because
    // saving moves their values out of the configuration.
    const plain = toRows(config.envs, true).filter(({ key }) => !names.includes(key))
    form.envVars = [...plain, ...secrets]
  }
  // Quoted by the platform's rules, which `parseCommandLine` reverses on saving, so an argument
  // with spaces stays one argument.
  if (config.type === 'stdio') form.cmd = joinCommandLine(config.cmd, config.args)
  if (config.type === 'streamable_http') {
    form.endpoint = config.uri
    form.headers = toRows(config.headers, false)
    form.socket = config.socket ?? undefined
    form.client_id = config.client_id ?? undefined
    form.client_secret_key = config.client_secret_key ?? undefined
    form.scopes = config.scopes
  }
  return form
}

/**
 * The result only names the environment variables. Their values are stored separately, as secrets.
 */
export function formStateToExtensionConfig(form: ExtensionFormState): ExtensionConfig {
  const { type, name, description } = form
  const shared = {
    name,
    description,
    // The backend accepts only whole seconds.
    timeout: form.timeout === undefined ? undefined : Math.ceil(Number(form.timeout)),
    available_tools: nonEmpty(form.available_tools),
  }
  // Rows without a name are skipped, and a name that occurs twice is kept once.
  const names = new Set(form.envVars.map(({ key }) => key).filter(Boolean))
  const env_keys = nonEmpty([...names])
  switch (type) {
    case 'stdio':
      // An empty line gives an empty `cmd` and no arguments; it isn't refused here.
      return { type, ...shared, ...parseCommandLine(form.cmd ?? ''), env_keys }
    case 'streamable_http': {
      // Half-filled rows are left out. If a key occurs twice, the last row wins.
      const headers = form.headers.filter(({ key, value }) => key && value)
      return {
        type,
        ...shared,
        uri: form.endpoint ?? '',
        headers: Object.fromEntries(headers.map(({ key, value }) => [key, value])),
        env_keys,
        socket: form.socket || undefined,
        client_id: form.client_id || undefined,
        client_secret_key: form.client_secret_key || undefined,
        scopes: nonEmpty(form.scopes),
      }
    }
    case 'builtin':
      return { type, ...shared }
  }
}
