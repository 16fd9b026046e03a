/*
 * Feeds sample backend answers to the result schemas and checks what comes out. The `accepted`
 * table pairs an answer with members expected after parsing, which shows defaults and tolerated
 * oddities, and the `refused` table pairs one with the place of its only issue. Single tests then
 * cover unknown members, the keys of text maps and an empty form answer. Rows spread the samples
 * below and alter them, so a change to a sample affects each row that uses it.
 */
import { expect, test } from 'vitest'
import { messages } from './fromBackend'
import { textMap } from './kinds'
import { type MethodName, methods } from './methods'
import { wireExtensionConfig } from './records/extensions'

/**
 * Leaves out `acp` and, in its config key, `default` and `primary`, so that the `providersList`
 * row can show the schema filling them in.
 */
const entry = {
  providerId: 'p',
  providerName: 'P',
  description: '',
  defaultModel: 'm',
  configured: true,
  available: true,
  providerType: 'api',
  visibleInSetup: true,
  deprecated: false,
  configKeys: [{ name: 'KEY', required: true, secret: true }],
  setupSteps: [],
  supportsRefresh: false,
  refreshing: false,
  models: [],
  stale: false,
}
/**
 * Has to be valid in itself, because the refused `jobsList` rows alter one member and expect
 * exactly one issue.
 */
const job = {
  id: 'j',
  sessionId: 's',
  command: 'sleep 1',
  logPath: '/tmp/log',
  pid: 7,
  startedAt: 1,
  state: 'running',
  outcomeUnknown: false,
  claimed: false,
}
const session = { sessionId: 's', cwd: '/' }
/**
 * Has no `version`, which lets the first `recipesParse` row show the default of `1.0.0`.
 */
const recipe = { title: 'T', description: 'D' }
const saved = { file_path: '/a.yaml', last_modified: '2027-01-01T10:00:00Z' }
const mcp = (server: object) => ({ type: 'mcp', server })

/**
 * The third column lists only the members of interest, since `toMatchObject` ignores others.
 * Arrays must still match in length, so the single app expected from `appsList` proves that the
 * text and the `clock` without `mcpServers` were skipped. An expected `mcp({})` matches any server
 * object, so that entry shows merely that a malformed server doesn't fail the list.
 */
const accepted: [MethodName, answer: unknown, read: object][] = [
  ['configExtensionsList', { extensions: [] }, { extensions: [], warnings: [] }],
  [
    'configExtensionsList',
    { extensions: [{ enabled: true, extension: mcp({ type: 'acp', name: 'new kind' }) }] },
    { extensions: [{ enabled: true, extension: mcp({ name: 'new kind' }) }] },
  ],
  [
    'configExtensionsList',
    {
      extensions: [
        { enabled: true, extension: mcp({ name: 'bare', command: 'uvx' }) },
        { enabled: true, extension: mcp({ type: 'streamable', name: 'far', url: 'https://x' }) },
        { enabled: true, extension: mcp({ name: 7, command: false }) },
      ],
    },
    {
      extensions: [
        { extension: mcp({ name: 'bare', args: [], env: [] }) },
        { extension: mcp({ name: 'far', headers: [] }) },
        { extension: mcp({}) },
      ],
    },
  ],
  [
    'appsList',
    {
      apps: [
        'no app',
        { name: 'clock' },
        { name: 'chart', mcpServers: ['apps'], deletable: null, width: null },
      ],
    },
    { apps: [{ name: 'chart', deletable: false }] },
  ],
  ['configRead', {}, { value: null }],
  [
    'preferencesRead',
    { values: [{ key: 'autoCompactThreshold' }] },
    { values: [{ key: 'autoCompactThreshold', value: null }] },
  ],
  [
    'providersList',
    { entries: [{ ...entry, later: 1 }] },
    { entries: [{ acp: false, configKeys: [{ default: null, primary: false }] }] },
  ],
  ['providersCanonicalModelInfo', {}, { modelInfo: null }],
  ['sessionInfo', { session: { ...session, title: null } }, { session: { title: null } }],
  ['recipesParse', { recipe }, { recipe: { version: '1.0.0' } }],
  [
    'recipesParse',
    { recipe: { ...recipe, retry: { max_retries: 1 }, extensions: null } },
    { recipe: { retry: { checks: [] }, extensions: null } },
  ],
  [
    'recipesList',
    {
      recipes: [
        { ...saved, id: 'newer', recipe: { ...recipe, extensions: [{ type: 'new kind' }] } },
        { ...saved, id: 'tidy', recipe },
      ],
    },
    { recipes: [{ id: 'tidy', recipe }] },
  ],
  ['toolsList', { tools: [{ name: 'a__b' }] }, { tools: [{ inputSchema: { type: 'object' } }] }],
  ['toolsList', { tools: [{ name: 'a__b', permission: null }] }, { tools: [{ name: 'a__b' }] }],
  ['gatewayWechatQrWait', { status: 'scaned' }, { status: 'scaned', bound: false }],
]

// For a method whose result is null, `?.` yields undefined, which matches no expected object, so
// such a row fails instead of passing unnoticed.
test.each(accepted)('%s reads %j', (name, answer, read) => {
  expect(methods[name].result?.parse(answer)).toMatchObject(read)
})

/**
 * The third column is a part of the issue's path, with members and indexes joined by dots. A
 * negative `pid` in the first job gives `jobs.0.pid`, and `session.additional` is enough to match
 * `session.additionalDirectories`.
 */
const refused: [MethodName, answer: unknown, path: string][] = [
  ['configExtensionsList', { extensions: [{ extension: mcp({}) }] }, 'extensions.0.enabled'],
  [
    'sessionExtensionsList',
    { extensions: [{ extensionKey: 'k', extension: { type: 'mcp' } }] },
    'extensions.0.extension.server',
  ],
  ['jobsList', { jobs: [{ ...job, logTail: null }] }, 'jobs.0.logTail'],
  ['jobsList', { jobs: [{ ...job, pid: -1 }] }, 'jobs.0.pid'],
  ['sessionInfo', { session: { ...session, additionalDirectories: null } }, 'session.additional'],
  ['recipesParse', { recipe: { title: 'T' } }, 'recipe.description'],
  ['gatewayWechatQrWait', { status: 'scanned' }, 'status'],
  ['diagnosticsGet', {}, 'report'],
]

test.each(refused)('%s refuses %j', (name, answer, path) => {
  const paths = methods[name].result?.safeParse(answer).error?.issues.map((i) => i.path.join('.'))
  // The list has one element, so the test also fails for an answer with two issues, and for one
  // that parses, where `paths` is undefined.
  expect(paths).toEqual([expect.stringContaining(path)])
})

test('unknown members survive in a recipe and all its parts, and nowhere else', () => {
  // Sets `version` itself, because a default filled in by the schema would make the parsed recipe
  // differ from this one under `toEqual`.
  const full = {
    ...recipe,
    version: '2',
    icon: 'star',
    settings: { qem_model: 'm', top_p: 1 },
    extensions: [{ type: 'stdio', name: 'e', cmd: 'x', later: true }],
    parameters: [
      { key: 'k', input_type: 'date', requirement: 'user_prompt', description: '', min: '2020' },
    ],
  }
  // The `later` beside the recipe is dropped, while the one inside the extension stays.
  expect(methods.recipesSave.params.parse({ recipe: full, later: 1 })).toEqual({ recipe: full })
  expect(wireExtensionConfig.parse({ type: 'builtin', name: 'e', server: {} })).toEqual({
    type: 'builtin',
    name: 'e',
  })
})

test('a text map keeps every key, even `__proto__`, and accepts only strings', () => {
  // Goes through `JSON.parse` because `__proto__` in an object literal would set the prototype
  // instead of creating a key.
  const text = '{"constructor":"a","__proto__":"b"}'
  expect(JSON.stringify(textMap.parse(JSON.parse(text)))).toBe(text)
  // Covers an array, null and an object with a number; one success among them would put `true`
  // into the list.
  expect([[], null, { a: 1 }].map((value) => textMap.safeParse(value).success)).not.toContain(true)
})

test('an empty answer to a recipe form counts as a submission without values', () => {
  const { result } = messages.requestRecipeParams
  expect(result.parse({})).toEqual({ action: 'submit', values: {} })
})
