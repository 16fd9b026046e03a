import { beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { type AppSource, loadApp } from './loadApp'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const startMcpAppSandbox = vi.fn()
beforeEach(() => {
  localStorage.clear()
  let pages = 0
  startMcpAppSandbox.mockImplementation(async () => ({ ok: true, url: `page ${++pages}` }))
  Object.assign(stubBridge(), { startMcpAppSandbox })
  vi.spyOn(console, 'warn').mockReturnValue()
})

async function load(source: Partial<AppSource>) {
  const app = { resourceUri: 'ui://clock', extensionName: 'time', ...source }
  const shown = []
  for await (const loaded of loadApp(app, undefined, new AbortController().signal))
    shown.push(
      loaded.status === 'ready' ? `${loaded.html} on ${loaded.sandbox.url}` : loaded.status,
    )
  return shown
}

test.each([
  ['unchanged security policy', { connectDomains: [] }, ['old on page 1', 'new on page 1']],
  ['changed security policy', { connectDomains: ['a.test'] }, ['old on page 1', 'new on page 2']],
  ['no response', undefined, ['old on page 1']],
])('the cached app is shown before the current one: %s', async (_, csp, shown) => {
  backend.answers['_qem/unstable/resources/read'] = () => ({
    result: { contents: csp ? [{ text: 'new', _meta: { ui: { csp } } }] : [] },
  })
  expect(await load({ sessionId: 's', cachedHtml: 'old' })).toEqual(shown)
})

test('the cached app opens with the domains that the app last declared, as its data belong to them', async () => {
  const csp = { connectDomains: ['a.test'] }
  backend.answers['_qem/unstable/resources/read'] = () => ({
    result: { contents: [{ text: 'app', _meta: { ui: { csp } } }] },
  })
  await load({ sessionId: 's' })
  await load({ cachedHtml: 'app' })
  expect(startMcpAppSandbox.mock.lastCall).toMatchObject([{ resourceUri: 'ui://clock', csp }])
})
