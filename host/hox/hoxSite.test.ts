import { expect, test } from 'vitest'
import type { HttpAnswer, HttpGet } from '../backend/backendHttpGet'
import { CertificateTrustStore } from '../backend/certificates/certificateTrustStore'
import { probeHoxSite } from './probeHoxSite'
import { parseHoxSiteUrl } from './siteUrl'

test.each([
  ['10.0.0.7:18080/qem/', 'http://10.0.0.7:18080/qem', 'http://10.0.0.7:18080'],
  ['https://site.example/hox/DESK', 'https://site.example/hox/DESK', 'https://site.example/hox'],
  ['http://site.example/other', 'http://site.example/other', 'http://site.example'],
])('the site at %s has its backend at %s', (typed, qemBase, hoxBase) => {
  expect(parseHoxSiteUrl(typed)).toEqual({ qemBase, hoxBase })
})

const answer = (status: number, location: string | null = null): HttpAnswer => ({
  status,
  statusText: '',
  header: () => null,
  location,
})

/** Mocks a site behind a redirect with its own certificate. Its chats need the secret "sesame". */
function createSite() {
  const trustStore = new CertificateTrustStore()
  const request: HttpGet = async (url, { headers = {} }) => {
    if (!(await trustStore.verifyHostFingerprint('site.example', 'AB:CD')))
      throw new Error('ERR_CERT')
    if (url === 'https://site.example/qem/status') return answer(302, '/desk/status')
    if (url === 'https://site.example/desk/status') return answer(200)
    if (url !== 'https://site.example/desk/acp') return answer(404)
    return answer(headers['X-Secret-Key'] === 'sesame' ? 406 : 403)
  }
  return { trustStore, request }
}

test.each([
  [{ url: ' ' }, { ok: false, code: 'not-configured' }],
  [{ url: 'http://a b' }, { ok: false, code: 'invalid', detail: 'invalid-url' }],
  [{}, { ok: true, code: 'ok' }],
  [{ secret: 'sesame' }, { ok: true, code: 'ok' }],
  [{ secret: 'old' }, { ok: false, code: 'unauthorized', detail: 'HTTP 403' }],
  [
    { secret: 'sesame', certFingerprint: 'EF' },
    { ok: false, code: 'unreachable', detail: 'ERR_CERT' },
  ],
])('the check of a site with %j gives %j', async (access, result) => {
  const site = createSite()
  const probe = await probeHoxSite({ url: 'https://site.example/qem', ...access }, site)
  expect(probe).toMatchObject(result)
  expect(site.trustStore.isTrustedHost('site.example')).toBe(false)
})
