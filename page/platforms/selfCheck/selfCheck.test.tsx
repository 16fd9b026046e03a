/*
 * Tests the self-check from two sides: `runSelfCheck` directly, over a table of situations, and
 * `SelfCheckCard` through its button and texts. `set` turns a situation into a stubbed host
 * bridge, app config and list of extensions, so it must run before the check. The checks and the
 * adapter code run for real against these stubs, and repairs show up in `shared.config`.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { beforeEach, expect, test, vi } from 'vitest'
import { defaultSettings, type ExternalQemd } from '../../../bridge/settings'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { identityKey } from '../adapters/connectAccount'
import { createConfig, entryOf, installed, server, stubAdapterHost } from '../adapters/testConfig'
import { runSelfCheck } from './runSelfCheck'
import { SelfCheckCard } from './SelfCheckCard'

/**
 * Vitest moves `vi.mock` above the imports, so what a mock's factory uses has to be hoisted as
 * well.
 */
const readDefaultModel = vi.hoisted(() => vi.fn())
vi.mock('../../core/providers/models', () => ({ readDefaultModel }))
vi.mock('../../core/config/configValues', () => ({ upsertConfig: async () => {} }))
/**
 * A holder rather than the config itself: `set` replaces its content for each test, and
 * `useConfig` reads the current one.
 */
const shared = vi.hoisted(() => ({ config: {} as ReturnType<typeof createConfig> }))
vi.mock('../../core/config/ConfigProvider', () => ({ useConfig: () => shared.config }))

interface Situation {
  extensions?: ConfiguredExtension[]
  signedIn?: boolean
  site?: Partial<ExternalQemd>
  whoami?: { status: number; body: string }
  /** The window is connected to a site's agent. */
  isOnSite?: boolean
  broken?: string[]
  /** The check runs in the background, after the account has got its tools. */
  isAutomatic?: boolean
}

const mei = JSON.stringify({ ok: true, data: { user: { name: 'Mei', role: 'partner' } } })

/**
 * Defaults describe a signed-in user without extensions, whose agent isn't a site's.
 */
function set({ extensions = [], signedIn = true, site, whoami, isOnSite, broken }: Situation) {
  const published = { aqoMcp: '0.3.0', hoxMcp: '1.15.0' }
  const host = stubAdapterHost({ published, broken })
  vi.stubGlobal('hostBridge', {
    ...host,
    getSetting: async () => ({ ...defaultSettings.externalQemd, ...site }),
    // Gives no `user`, which is why the identity key below is built with undefined.
    aqoGetStatus: async () => ({ loggedIn: signedIn, needRelogin: false, server }),
    aqoSessionApiCall: async () => whoami ?? { status: 200, body: mei },
    // The probe refuses every secret, so a configured site ends as `hox_expired`.
    hoxProbe: async () => ({ ok: false, code: 'unauthorized' }),
  })
  // Answers any key alike; undefined stands for a window that isn't on a site.
  vi.stubGlobal('appConfig', { get: () => isOnSite })
  shared.config = createConfig(extensions)
}

// Stored reports and adapter records would otherwise leak into the next test.
beforeEach(() => {
  localStorage.clear()
  readDefaultModel.mockResolvedValue({ providerId: 'ollama', modelId: null })
})

const tools = [installed('aqo-mcp', '0.3.0'), installed('hox-mcp', '1.15.0')]
const hox = { enabled: true, url: 'http://site', secret: 'old' }

// Each row has a name, the situation, the expected items in report order as “status code”, and the
// expected `needsAction`. The items are the model, the sign-in, `aqo-mcp` and `hox-mcp`. An item
// without a code shows its status alone, such as `ok`.
test.each<[string, Situation, string[], boolean]>([
  ['all is well', { extensions: tools }, ['ok', 'ok', 'ok', 'ok'], false],
  ['the tools are missing', {}, ['ok', 'ok', 'fixed', 'fixed'], false],
  [
    'one was switched off, one does not start',
    {
      extensions: [
        installed('aqo-mcp', '0.3.0', { enabled: false }),
        installed('hox-mcp', '1.15.0', { cmd: '/gone' }),
      ],
    },
    ['ok', 'ok', 'fixed', 'fixed'],
    false,
  ],
  [
    'one was switched off and one removed, and nobody asks for the check',
    { extensions: [installed('aqo-mcp', '0.3.0', { enabled: false })], isAutomatic: true },
    ['ok', 'ok', 'skipped switched_off', 'skipped not_installed'],
    false,
  ],
  [
    'a program is broken for good',
    { extensions: tools, broken: [entryOf('aqo-mcp', '0.3.0')] },
    ['ok', 'ok', 'error exited', 'ok'],
    true,
  ],
  [
    'nobody is signed in',
    { signedIn: false },
    ['ok', 'skipped not_logged_in', 'skipped not_logged_in', 'skipped not_logged_in'],
    true,
  ],
  [
    'the sign-in has expired',
    { extensions: tools, whoami: { status: 401, body: '' } },
    ['ok', 'warn expired', 'ok', 'ok'],
    true,
  ],
  [
    'the agent is that of a site',
    { isOnSite: true },
    ['ok', 'ok', 'skipped wrong_mode', 'skipped wrong_mode'],
    false,
  ],
  [
    'the site refuses its secret',
    { site: hox },
    ['ok', 'warn hox_expired', 'skipped wrong_mode', 'skipped wrong_mode'],
    true,
  ],
  [
    'there is no site yet',
    { site: { ...hox, secret: ' ' } },
    ['ok', 'skipped hox_not_configured', 'skipped wrong_mode', 'skipped wrong_mode'],
    true,
  ],
])('when %s', async (_case, situation, found, needsAction) => {
  set(situation)
  // A copy, as the check may change the list of extensions.
  const before = [...shared.config.extensions]
  const { isAutomatic = false } = situation
  if (isAutomatic) {
    // Marks this account as one that already got its tools, so the missing and switched-off ones
    // count as the user's choice and are left alone.
    const record = { identityKey: identityKey(server, undefined, '4.0.0') }
    localStorage.setItem('aqoAdapters.reconcile.v1', JSON.stringify(record))
  }
  const report = await runSelfCheck(shared.config, !isAutomatic)
  const told = report.items.map(({ status, code }) => [status, code].filter(Boolean).join(' '))
  expect(told).toEqual(found)
  expect(report.needsAction).toBe(needsAction)
  // On a site or in the background, the check must not install or switch on anything.
  if (situation.isOnSite || isAutomatic) expect(shared.config.extensions).toEqual(before)
})

test('the card tells what was repaired, and why something else could not be', async () => {
  // Covers the read that fails, which has to look like a missing provider instead of ending the
  // check.
  readDefaultModel.mockRejectedValue(new Error('No backend'))
  set({ extensions: [installed('hox-mcp', '1.15.0')], broken: [entryOf('hox-mcp', '1.15.0')] })
  render(
    <IntlProvider locale="en">
      <SelfCheckCard />
    </IntlProvider>,
  )
  await userEvent.click(screen.getByRole('button', { name: 'Run check' }))
  // This is `aqo-mcp`, which wasn't among the extensions; `hox-mcp` is there but its program is
  // broken.
  await screen.findByText('Repaired automatically · 1 tools ready')
  screen.getByText('No model provider yet — connect one in Settings → Models.')
  screen.getByText('Mei · partner')
  screen.getByText('Could not start (exited)')
  expect(screen.getByTestId('self-check-detail-hox-mcp').textContent).toBe('Broken')
  expect(screen.getByTestId('self-check-summary').textContent).toBe('Needs your attention')
  // The button changes its label once there is a report.
  screen.getByRole('button', { name: 'Check again' })
})
