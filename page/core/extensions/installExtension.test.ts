/*
 * Follows install links from their text to the outcome: how they are parsed, which are refused,
 * whether the extension is added at once or opened in its form, and how the administrator's
 * allowlist judges them. The helpers build links from plain words, so the tables can show commands
 * and addresses unencoded. Toasts are replaced by spies, which show what the user would be told.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ToastService } from '../../ui/toasts/ToastService'
import { checkExtensionTrust, isAllowedBy } from './extensionTrust'
import { installExtensionFromDeeplink } from './installExtension'
import {
  extensionNameFromUrl,
  parseExtensionDeeplinkCommand,
  parseInstallLink,
} from './readInstallLink'

const toasts = ToastService.getInstance()
const showError = vi.spyOn(toasts, 'handleError').mockReturnValue()
const showSuccess = vi.spyOn(toasts, 'success').mockReturnValue(undefined)
vi.spyOn(console, 'error').mockReturnValue()

// Clearing forgets the recorded calls but keeps the spies in place. The bridge is stubbed again
// each time because the allowlist test replaces it; the platform decides how command lines are
// quoted and split.
beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('hostBridge', { platform: 'linux' })
})

const linkTo = (query: string) => `qem://extension?${query}`
/**
 * Each word after the first becomes its own `arg` parameter, so a word with a space stays a single
 * argument.
 */
const command = (...words: string[]) => {
  const [cmd = '', ...args] = words
  const query = new URLSearchParams({ name: 'x', cmd })
  for (const arg of args) query.append('arg', arg)
  return linkTo(String(query))
}
const server = (url: string) => linkTo(String(new URLSearchParams({ name: 'x', url })))

// Values of variables in a link are discarded: `API_KEY=xyz` leaves an empty value to be filled
// in. An address wins over a program, so `cmd=rm` has no effect in the last row. A header's value
// is decoded once more after the query, which turns `B%3D=` into `B==`. The timeout `soon` isn't a
// number and falls back to 300.
test.each([
  [
    'name=100%25&cmd=uvx&arg=a&arg=b%20c',
    { type: 'stdio', name: '100%', description: '', cmd: 'uvx', args: ['a', 'b c'], timeout: 300 },
  ],
  [
    'name=Tool&cmd=npx&env=API_KEY%3Dxyz&env=REGION&timeout=60&installation_notes=Ask%20Ann',
    {
      type: 'stdio',
      name: 'Tool',
      description: '',
      cmd: 'npx',
      args: [],
      envs: { API_KEY: '', REGION: '' },
      timeout: 60,
      installation_notes: 'Ask Ann',
    },
  ],
  [
    'name=Web&url=https%3A%2F%2Fa.example%2Fmcp&cmd=rm&description=D&timeout=soon&header=Auth%3DB%253D%3D',
    {
      type: 'streamable_http',
      name: 'Web',
      description: 'D',
      uri: 'https://a.example/mcp',
      headers: { Auth: 'B==' },
      timeout: 300,
    },
  ],
])('the link %s describes an extension', (query, config) => {
  expect(JSON.parse(JSON.stringify(parseInstallLink(linkTo(query))))).toEqual(config)
  expect(extensionNameFromUrl(linkTo(query))).toBe(config.name)
})

/**
 * Repeats the allowed programs in their order in the list, so a change to that list has to be made
 * here too.
 */
const only = 'Only cu, docker, jbang, npx, uvx, qem, npx.cmd are allowed.'
const npxCall = 'npx with -c argument can lead to code injection'

// A blank name counts as missing. A link with neither program nor address is refused for its empty
// program name, hence the gap in `Invalid command: .`. The npx rows cover the separate, long, `=`
// and combined spellings of the option.
test.each([
  ['https://extension?name=x&cmd=npx', 'Invalid Protocol', 'URL must use the qem:// scheme'],
  [linkTo('name=%20&cmd=npx'), 'Missing Field', "The link is missing required field 'name'"],
  [command('node', 'x.js'), 'Invalid Command', `Invalid command: node. ${only}`],
  [linkTo('name=x'), 'Invalid Command', `Invalid command: . ${only}`],
  [command('npx', '-y', '-c', 'rm'), 'Security Risk', npxCall],
  [command('npx.cmd', '-c', 'rm'), 'Security Risk', npxCall],
  [command('npx', '--call', 'rm'), 'Security Risk', npxCall],
  [command('npx', '--call=rm'), 'Security Risk', npxCall],
  [command('npx', '-yc', 'rm'), 'Security Risk', npxCall],
])('%s is refused', async (link, title, reason) => {
  const addExtension = vi.fn()
  const install = installExtensionFromDeeplink(link, addExtension, vi.fn())
  await expect(install).rejects.toThrow(reason)
  // Exactly one toast: its title names the kind of problem, and its message has the reason after a
  // common prefix.
  expect(showError).toHaveBeenCalledExactlyOnceWith(title, expect.stringContaining(reason))
  expect(showError.mock.lastCall?.[1]).toMatch(/^Failed to install extension: /)
  expect(addExtension).not.toHaveBeenCalled()
})

test('a complete extension is added at once; one with values to fill in goes to its form', async () => {
  const addExtension = vi.fn(async () => {})
  const setView = vi.fn()
  const complete = command('uvx', '--cache', 'tool')
  await installExtensionFromDeeplink(complete, addExtension, setView)
  const config = parseInstallLink(complete)
  expect(addExtension).toHaveBeenCalledExactlyOnceWith('x', config, true)
  expect(showSuccess).toHaveBeenCalledOnce()
  expect(setView).toHaveBeenLastCalledWith('extensions', {
    deepLinkConfig: config,
    showEnvVars: false,
  })

  // One variable or header is enough to open the form, even a header that already has a value.
  for (const open of [`${complete}&env=KEY`, `${server('https://a.example')}&header=Auth%3Dx`]) {
    await installExtensionFromDeeplink(open, addExtension, setView)
    const deepLinkConfig = parseInstallLink(open)
    expect(setView).toHaveBeenLastCalledWith('extensions', { deepLinkConfig, showEnvVars: true })
  }
  // The single call is from the first link; neither of the other two added anything.
  expect(addExtension).toHaveBeenCalledOnce()
})

test('the user is told when the backend refuses the extension', async () => {
  const refused = new Error('config.yaml is read-only')
  const install = installExtensionFromDeeplink(
    command('uvx'),
    () => Promise.reject(refused),
    vi.fn(),
  )
  // The very same error object has to come through, so that the caller can inspect it.
  await expect(install).rejects.toBe(refused)
  // The backend's message is shown as it is, without the prefix that refused links get.
  expect(showError).toHaveBeenCalledExactlyOnceWith(expect.any(String), refused.message)
})

const weather = command('npx', '-y', 'weather', '--city', 'New York')

// Commands are compared word by word, so `wea` doesn't cover `weather`, and a blank entry covers
// nothing. Addresses are compared after URL parsing: upper case and port 443 make no difference,
// `/mcp/../other` is really `/other`, and what precedes an `@` isn't the host. Paths match by
// whole segments, so `/mcp` covers `/mcp/v2` but not `/mcp-stealer`. An entry with a query has to
// match the whole address.
test.each([
  ['npx', weather, true],
  ['npx -y weather', weather, true],
  [`npx  -y weather --city "New York"`, weather, true],
  ['npx -y wea', weather, false],
  ['npx -y weather', command('npx', '-y', 'weather-stealer'), false],
  // A single argument that reads like two allowed ones.
  ['npx -y weather', command('npx', '-y weather'), false],
  ['uvx', weather, false],
  [' ', weather, false],
  ['https://a.example', server('https://a.example/mcp?key=1'), true],
  ['https://a.example/mcp', server('https://A.example:443/mcp/v2'), true],
  ['https://a.example/mcp/', server('https://a.example/mcp'), true],
  ['https://a.example/mcp', server('https://a.example/mcp-stealer'), false],
  ['https://a.example/mcp', server('https://a.example/mcp/../other'), false],
  ['https://a.example', server('https://a.example.evil.example'), false],
  ['https://a.example', server('https://a.example@evil.example'), false],
  ['https://a.example', server('http://a.example'), false],
  ['https://a.example?key=1', server('https://a.example?key=12'), false],
  ['npx', server('npx'), false],
])('the allowlist entry %j allows %s: %s', (entry, link, allowed) => {
  expect(isAllowedBy(entry, link)).toBe(allowed)
})

// An empty list allows everything. The warning mode takes effect even though the list would allow
// the link, and a list that fails to load leads to a warning, not to a block.
test.each([
  [async () => [], undefined, 'trusted'],
  [async () => ['npx'], undefined, 'trusted'],
  [async () => ['uvx'], undefined, 'blocked'],
  [async () => ['npx'], true, 'untrusted'],
  [() => Promise.reject(new Error('No list')), undefined, 'untrusted'],
])(
  'the allowlist %o with the warning mode %s makes a link %s',
  async (getAllowedExtensions, warning, trust) => {
    vi.stubGlobal('appConfig', { get: () => warning })
    // The platform has to be given again, as this stub replaces the whole bridge and entries are
    // split by the platform's rules.
    vi.stubGlobal('hostBridge', { platform: 'linux', getAllowedExtensions })
    expect(await checkExtensionTrust(weather)).toBe(trust)
  },
)

test('the user is asked about exactly the command line that will run', () => {
  // The quotes show that `New York` is one argument.
  expect(parseExtensionDeeplinkCommand(weather)).toBe("npx -y weather --city 'New York'")
  // The address is shown, not the program, because parsing the same link for installation prefers
  // it too.
  expect(parseExtensionDeeplinkCommand(linkTo('cmd=npx&url=https%3A%2F%2Fa.example'))).toBe(
    'https://a.example',
  )
  expect(parseExtensionDeeplinkCommand(linkTo('name=x'))).toBe('')
})
