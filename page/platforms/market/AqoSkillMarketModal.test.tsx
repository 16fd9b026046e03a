import { act, cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AqoApiCall, RawAnswer } from '../../../bridge/records/aqo'
import { refreshAqoMarketCatalog } from '../../core/aqo/marketToken'
import { toWireExtensionConfig } from '../../core/extensions/extensionConfig'
import { createTestBackend } from '../../core/testBackend'
import { renderInWindow, serveExtensions, stubHost } from '../../extensions/testExtensions'
import { entryOf, installed, server, stubAdapterHost } from '../adapters/testConfig'
import { findUpdateServer } from '../adapters/updateServer'
import { AqoSkillMarketModal } from './AqoSkillMarketModal'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const token = `aqo_${'0123456789abcdef'.repeat(2)}`
const answers: Record<AqoApiCall['tool'], object> = {
  whoami: { name: 'Mei' },
  skill_list: { skills: [{ name: 'quote_draft', kind: 'Sales', desc: 'Drafts a quotation' }] },
}
const answer = ({ tool }: AqoApiCall): RawAnswer => ({
  status: 200,
  body: JSON.stringify({ ok: true, data: answers[tool] }),
})

let served: ReturnType<typeof serveExtensions>
let catalog: unknown
const aqoApiCall = vi.fn(async (call: AqoApiCall) => answer(call))

beforeEach(() => {
  const adapterHost = stubAdapterHost({ published: { aqoMcp: '0.3.0' } })
  stubHost()
  served = serveExtensions(backend, [])
  localStorage.clear()
  catalog = null
  aqoApiCall.mockClear()
  Object.assign(hostBridge, adapterHost, {
    aqoApiCall,
    onAqoSessionEvent: () => {},
    offAqoSessionEvent: () => {},
    aqoGetStatus: async () => ({ loggedIn: false }),
    aqoCatalogGet: async () => catalog,
    aqoCatalogSet: async (record: unknown) => {
      catalog = record
    },
  })
})
afterEach(cleanup)

function Page() {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <button type="button" onClick={() => setIsOpen(true)}>
        Open
      </button>
      <AqoSkillMarketModal open={isOpen} onClose={() => setIsOpen(false)} />
    </>
  )
}

const press = async (name: string) =>
  userEvent.click(await screen.findByRole('button', { name, hidden: true }))

async function fill(field: string, text: string) {
  await userEvent.clear(screen.getByTestId(field))
  await userEvent.paste(text)
}

async function openAndFill() {
  renderInWindow(<Page />)
  await press('Open')
  await fill('aqo-server-url', server)
  await fill('aqo-token', token)
}

test('a pasted token is stored as a secret and sent to its own server only', async () => {
  await openAndFill()
  await press('Verify & browse skills')
  await screen.findByText('quote_draft')
  await press('Install aqo-mcp & connect')
  await press('Done')
  expect(served.changes()).toMatchObject([
    ['extensions/add', { extension: { server: { args: [entryOf('aqo-mcp', '0.3.0')] } } }],
    ['upsert', { key: 'AQO_API_TOKEN', value: '' }],
    ['upsert', { key: 'AQO_API_URL', value: `${server}/api`, isSecret: true }],
    ['upsert', { key: 'AQO_API_TOKEN', value: token, isSecret: true }],
  ])
  expect(JSON.stringify([catalog, { ...localStorage }])).not.toContain(token)

  aqoApiCall.mockClear()
  expect((await refreshAqoMarketCatalog())?.skills).toHaveLength(1)
  expect(aqoApiCall).toHaveBeenCalledWith({ serverUrl: server, token, tool: 'skill_list' })
  catalog = { serverUrl: 'https://other.test', savedAt: 1, skills: [] }
  expect(await refreshAqoMarketCatalog()).toBeUndefined()
  expect(aqoApiCall).toHaveBeenCalledOnce()
})

test('a new token for an installed adapter enables it, but brings no program from its server', async () => {
  served.put(toWireExtensionConfig(installed('aqo-mcp', '0.2.0')), false)
  await openAndFill()
  await press('Verify & browse skills')
  await press('Update stored token')
  await press('Done')
  expect(backend.paramsOf('_qem/unstable/config/extensions/set-enabled')).toMatchObject([
    { enabled: true },
  ])
  expect(served.changes().map(([change]) => change)).toEqual(['upsert', 'upsert', 'upsert'])
  expect(findUpdateServer('aqo-mcp')).toBeUndefined()
})

test('a reply after the market was closed is ignored', async () => {
  let end = () => {}
  aqoApiCall.mockImplementationOnce(async (call) => {
    await new Promise<void>((resolve) => {
      end = resolve
    })
    return answer(call)
  })
  await openAndFill()
  await press('Verify & browse skills')
  await waitFor(() => expect(aqoApiCall).toHaveBeenCalledOnce())
  await userEvent.keyboard('{Escape}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await press('Open')
  await act(async () => end())
  expect(screen.queryByText(/^Connecting to/)).toBeNull()
  expect(screen.getByTestId<HTMLInputElement>('aqo-token').value).toBe(token)
  expect(aqoApiCall).toHaveBeenCalledOnce()
  expect(catalog).toBeNull()
})

test.each([
  ['aqo.test', token, 'AQO server URL: invalid URL'],
  [server, token.toUpperCase(), 'The token was rejected'],
  [server, `aqo_${'0'.repeat(97)}`, 'A token is aqo_ followed by'],
])('nothing is sent to %s with the token %s', async (address, pasted, told) => {
  await openAndFill()
  await fill('aqo-server-url', address)
  await fill('aqo-token', pasted)
  await press('Verify & browse skills')
  await screen.findByText(told, { exact: false })
  expect(aqoApiCall).not.toHaveBeenCalled()
})
