import { beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { type AppSource, loadApp } from './loadApp'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const startMcpAppSandbox = vi.fn()
beforeEach(() => {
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
  ['the same policy', { connectDomains: [] }, ['old on page 1', 'new on page 1']],
  ['another policy', { connectDomains: ['a.test'] }, ['old on page 1', 'new on page 2']],
  ['no answer', undefined, ['old on page 1']],
])('an app that is known already shows at once, then as it is now: %s', async (_, csp, shown) => {
  backend.answers['_qem/unstable/resources/read'] = () => ({
    result: { contents: csp ? [{ text: 'new', _meta: { ui: { csp } } }] : [] },
  })
  expect(await load({ sessionId: 's', cachedHtml: 'old' })).toEqual(shown)
})
