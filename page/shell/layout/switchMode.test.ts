import { afterEach, expect, test, vi } from 'vitest'
import type { HoxProbe } from '../../../bridge/records/hox'
import { defaultSettings, type ExternalQemd } from '../../../bridge/settings'
import { switchMode } from './switchMode'

const site: ExternalQemd = {
  enabled: false,
  url: 'https://site/qem',
  secret: 'sesame',
  certFingerprint: 'AB',
}
const setSetting = vi.fn(async () => {})
const hoxProbe = vi.fn()

function stubHost(stored: ExternalQemd, probe?: HoxProbe) {
  hoxProbe.mockReset().mockResolvedValue(probe)
  setSetting.mockClear()
  vi.stubGlobal('hostBridge', { getSetting: async () => stored, setSetting, hoxProbe })
}

afterEach(() => vi.unstubAllGlobals())

test('a switch changes nothing but which backend is used, and asks the site first', async () => {
  stubHost(site, { ok: true, code: 'ok' })
  expect(await switchMode('hox')).toBeUndefined()
  expect(hoxProbe).toHaveBeenCalledWith({ url: site.url, secret: 'sesame' })
  expect(setSetting).toHaveBeenLastCalledWith('externalQemd', { ...site, enabled: true })

  stubHost({ ...site, enabled: true })
  expect(await switchMode('aqo')).toBeUndefined()
  expect(setSetting).toHaveBeenLastCalledWith('externalQemd', site)
  expect(hoxProbe).not.toHaveBeenCalled()
})

test('what another window removes while the site is asked stays removed', async () => {
  const stored = { ...site }
  stubHost(stored)
  hoxProbe.mockImplementation(async () => {
    stored.secret = ''
    return { ok: true, code: 'ok' }
  })
  await switchMode('hox')
  expect(setSetting).toHaveBeenLastCalledWith('externalQemd', {
    ...site,
    enabled: true,
    secret: '',
  })
})

test.each<[string, ExternalQemd, HoxProbe | undefined, object]>([
  ['no site', { ...site, url: '  ' }, undefined, { reason: 'notConfigured' }],
  [
    'a refused secret',
    site,
    { ok: false, code: 'unauthorized' },
    { reason: 'unauthorized', url: site.url, detail: '—' },
  ],
  [
    'a silent site',
    site,
    { ok: false, code: 'unreachable', detail: 'HTTP 502' },
    { reason: 'unreachable', url: site.url, detail: 'HTTP 502' },
  ],
])('with %s the mode stays', async (_case, stored, probe, refusal) => {
  stubHost(stored, probe)
  expect(await switchMode('hox')).toEqual(refusal)
  expect(setSetting).not.toHaveBeenCalled()
})

test('the default that a failed read gives is never written over the site', async () => {
  stubHost(defaultSettings.externalQemd)
  await expect(switchMode('aqo')).rejects.toThrow('could not be read')
  expect(setSetting).not.toHaveBeenCalled()
})
