/*
 * Checks the conversions of an extension's configuration to and from the wire format, and to and
 * from the form. The two samples, a local program and a remote server, go through both kinds of
 * conversion. What a conversion is meant to lose is taken out of the expected value by
 * destructuring.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import type { WireExtensionConfig } from '../../../protocol/records/extensions'
import {
  type ExtensionConfig,
  fromWireExtensionConfig,
  toWireExtensionConfig,
} from './extensionConfig'
import { extensionConfigToFormState, formStateToExtensionConfig } from './extensionForm'

// The form joins and splits the command line by the platform's rules. With linux, the argument `my
// files` gets single quotes.
beforeAll(() => void vi.stubGlobal('hostBridge', { platform: 'linux' }))

/**
 * A has a plain value and B is only named, so the form has to show one row of each kind.
 */
const stdio: ExtensionConfig = {
  type: 'stdio',
  name: 'My Files',
  description: '',
  cmd: 'npx',
  args: ['-y', 'my files'],
  envs: { A: '1' },
  env_keys: ['B'],
  timeout: 60,
}
const remote: ExtensionConfig = {
  type: 'streamable_http',
  name: 'weather',
  description: 'Forecasts',
  uri: 'https://weather.example/mcp',
  headers: { 'X-Token': 't' },
  env_keys: [],
  timeout: 300,
  socket: '/run/weather',
  client_id: 'qem',
  client_secret_key: 'WEATHER',
  scopes: ['read'],
  bundled: true,
  available_tools: ['today'],
}

/**
 * A round trip through JSON drops properties that are undefined, so only what JSON can carry is
 * compared.
 */
const overTheWire = (value: unknown) => JSON.parse(JSON.stringify(value))

test.each<[ExtensionConfig, object]>([
  [
    stdio,
    {
      type: 'mcp',
      server: {
        name: 'My Files',
        command: 'npx',
        args: ['-y', 'my files'],
        env: [{ name: 'A', value: '1' }],
      },
      description: '',
      envKeys: ['B'],
      timeout: 60,
    },
  ],
  [
    remote,
    {
      type: 'mcp',
      server: {
        type: 'http',
        name: 'weather',
        url: 'https://weather.example/mcp',
        headers: [{ name: 'X-Token', value: 't' }],
      },
      description: 'Forecasts',
      envKeys: [],
      timeout: 300,
      socket: '/run/weather',
      clientId: 'qem',
      clientSecretKey: 'WEATHER',
      scopes: ['read'],
      bundled: true,
      available_tools: ['today'],
    },
  ],
])(
  'an extension of type $type survives the conversion for the backend and back',
  (config, wire) => {
    const sent = overTheWire(toWireExtensionConfig(config))
    expect(sent).toEqual(wire)
    // Starts from the converted value, not from the table's, so a field lost in either direction
    // shows up here.
    expect(overTheWire(fromWireExtensionConfig(sent))).toEqual(config)
  },
)

test('an empty list of tools is left out, and so is a server of an unknown kind', () => {
  const platform: WireExtensionConfig = { type: 'platform', name: 'todo', available_tools: [] }
  expect(overTheWire(fromWireExtensionConfig(platform))).toEqual({
    type: 'platform',
    name: 'todo',
    description: '',
  })
  // This server has neither `command` nor `url`, the two properties by which the kinds of server
  // are told apart.
  expect(fromWireExtensionConfig({ type: 'mcp', server: { name: 'pipe' } })).toBeUndefined()
  // Parsed from text because the compiler would reject a literal of this type.
  const foreign = JSON.parse('{"type":"frontend","name":"x"}')
  expect(() => toWireExtensionConfig(foreign)).toThrow(
    'Unsupported extension type for ACP: frontend',
  )
})

test('a form shows plain values, masks secrets, and saves both by name', () => {
  const form = extensionConfigToFormState(stdio)
  expect(form).toMatchObject({
    cmd: "npx -y 'my files'",
    envVars: [
      { key: 'A', value: '1', isEdited: true },
      { key: 'B', value: '••••••••', isEdited: false },
    ],
  })
  // The saved result only names variables: `envs` is gone, and A has joined B in `env_keys`.
  const { envs: _, ...kept } = stdio
  expect(overTheWire(formStateToExtensionConfig(form))).toEqual({ ...kept, env_keys: ['A', 'B'] })
})

test('a form saves complete headers only, and a typed timeout as a number', () => {
  const form = extensionConfigToFormState(remote)
  // The first row repeats a key that the form already has, and the later row wins, so `t` becomes
  // `new`. The second has no value and is dropped.
  const rows = [
    { key: 'X-Token', value: 'new', isEdited: true },
    { key: 'X-Empty', value: '', isEdited: true },
  ]
  const saved = formStateToExtensionConfig({
    ...form,
    headers: [...form.headers, ...rows],
    timeout: ' 59.5 ',
  })
  // The form has no field for `bundled`, and an empty list of variables is saved as undefined. The
  // timeout ' 59.5 ' is read as 59.5 and rounded up to 60.
  const { bundled: _, env_keys: __, ...kept } = remote
  expect(overTheWire(saved)).toEqual({ ...kept, headers: { 'X-Token': 'new' }, timeout: 60 })
})
