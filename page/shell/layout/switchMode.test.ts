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

test('switching only changes which backend is used, and checks the Hox site first', async () => {
  stubHost(site, { ok: true, code: 'ok' })
  expect(await switchMode('hox')).toBeUndefined()
  expect(hoxProbe).toHaveBeenCalledWith({ url: site.url, secret: 'sesame' })
  expect(setSetting).toHaveBeenLastCalledWith('externalQemd', { ...site, enabled: true })

  stubHost({ ...site, enabled: true })
  expect(await switchMode('aqo')).toBeUndefined()
  expect(setSetting).toHaveBeenLastCalledWith('externalQemd', site)
  expect(hoxProbe).not.toHaveBeenCalled()
})

test('a change by another window during the check is kept', async () => {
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

test('after a failed read, the stored site is not overwritten with the default', async () => {
  stubHost(defaultSettings.externalQemd)
  await expect(switchMode('aqo')).rejects.toThrow('could not be read')
  expect(setSetting).not.toHaveBeenCalled()
})
