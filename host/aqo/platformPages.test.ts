import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type BrowserWindow, dialog, shell } from 'electron'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { createAqoSite } from '../../dev/platforms/aqo/aqoSite'
import { servePlatform } from '../../dev/platforms/platform'
import { testFolder } from '../testFolder'
import { answerRequests } from '../web/testServers'
import { downloadContract } from './contract'
import { fetchEcosystemStats } from './ecosystemStats'
import { callMarket } from './marketCall'

afterEach(() => vi.restoreAllMocks())

const answers = (body: string) => answerRequests(() => new Response(body))

test('the statistics are parsed, including numbers that are sent as text', async () => {
  const site = await servePlatform(createAqoSite(), 0)
  onTestFinished(site.close)
  expect(await fetchEcosystemStats(`${site.address}/some/page`)).toMatchObject({
    ok: true,
    uptimeHours: 731,
    kpis: [{ lab: 'Partners', raw: 1204 }, { lab: 'Sites' }],
    tokens: { pctQem: 75 },
    mix: { newUsers: 18 },
  })
})

test('a contract is saved where the user chooses, and only if it is a PDF', async () => {
  const folder = testFolder()
  const filePath = join(folder, 'contract.pdf')
  const save = vi.spyOn(dialog, 'showSaveDialog').mockResolvedValue({ canceled: false, filePath })
  const open = vi.spyOn(shell, 'openPath').mockResolvedValue('')
  const access = { server: 'https://aqo.test', token: 'key' }
  const download = () =>
    downloadContract({} as BrowserWindow, { access }, { id: 'a&b', fileName: '../frame.bat' })

  answers('<html>Sign in</html>')
  expect(await download()).toEqual({ success: false, error: 'not-pdf' })
  expect(save).not.toHaveBeenCalled()
  const sent = answers('%PDF-1.4 words')
  expect(await download()).toEqual({ success: true, filePath, bytes: 14 })
  expect(sent.mock.lastCall?.[0]).toBe('https://aqo.test/partner/contract?id=a%26b')
  expect(readFileSync(filePath, 'latin1')).toBe('%PDF-1.4 words')
  expect(open).toHaveBeenCalledWith(filePath)

  save.mockResolvedValue({ canceled: false, filePath: join(folder, 'contract.exe') })
  expect(await download()).toMatchObject({ success: true })
  expect(open).toHaveBeenCalledTimes(1)
  const defaultPath = expect.stringMatching(/[\\/]frame\.bat\.pdf$/)
  expect(save).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ defaultPath }))
})

test('missing statistics are left out, and an invalid answer is an error', async () => {
  answers('{"ok":1,"kpis":[{"lab":""},null,{"lab":"Sites","raw":"many"}],"tokens":{"unit":"B"}}')
  expect(await fetchEcosystemStats()).toMatchObject({
    kpis: [{ lab: 'Sites', raw: null, unit: '' }],
    reach: [],
    tokens: null,
    mix: null,
  })
  answers('{"ok":true}')
  expect(await fetchEcosystemStats()).toEqual({ ok: false, error: 'bad-payload' })
  expect(await fetchEcosystemStats('a b')).toEqual({ ok: false, error: 'bad-server' })
})

test('the skill market is called with the token that the user entered', async () => {
  const sent = answers('{"ok":true}')
  const ask = (serverUrl: string) => callMarket({ tool: 'whoami', serverUrl, token: 'key' })
  expect(await ask('https://aqo.test/site')).toEqual({ status: 200, body: '{"ok":true}' })
  await ask('https://aqo.test/site/api/')
  expect(sent.mock.calls.map(([address]) => address)).toEqual([
    'https://aqo.test/api',
    'https://aqo.test/site/api/',
  ])
  await expect(ask('ftp://aqo.test')).rejects.toThrow('AQO server URL must use http(s)')
  await expect(ask(' ')).rejects.toThrow('aqo-api-call: invalid arguments')
  answers('x'.repeat(1_000_001))
  await expect(ask('https://aqo.test')).rejects.toThrow(
    'AQO request failed: AQO response too large',
  )
})
