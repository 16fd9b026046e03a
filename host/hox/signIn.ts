import { z } from 'zod'
import type { HoxSignIn, HoxSignInResult, HoxSite } from '../../bridge/records/hox'
import { errorText } from '../errors'
import { parseRecord } from '../records'
import { callServer } from '../web/callServer'
import { withoutTrailingSlashes } from '../webAddress'
import { parseHoxSiteUrl } from './siteUrl'

const timeoutMs = 15_000

/** Error texts of sites that have a login page but no sign-in endpoint for this application. */
const loginWall = /未携带身份|not authenticated|anonymous/i

const text = z.string().optional().catch(undefined)

const granted = z.object({
  qem_secret: z.string().min(1),
  qem_url: text,
  workdir: text,
  user: z.object({ id: text, name: text, role: text }).optional().catch(undefined),
})

/** Signs in to a site and returns the secret of its backend. */
export async function signInHoxSite({
  base,
  account,
  password,
}: HoxSignIn): Promise<HoxSignInResult> {
  let site: HoxSite
  try {
    site = parseHoxSiteUrl(base)
  } catch {
    return { ok: false, code: 'invalid', error: 'invalid-url' }
  }
  const { hoxBase, qemBase } = site
  const refuse = (code: HoxSignInResult['code'], error: string) => {
    return { ok: false, code, error, hoxBase }
  }

  try {
    const { status, ok, text } = await callServer(`${hoxBase}/context/v1/auth/desktop`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', accept: 'application/json' },
      body: JSON.stringify({ account, password }),
      signal: AbortSignal.timeout(timeoutMs),
    })
    if (status === 404 || status === 405) return refuse('unsupported', 'desktop-endpoint-missing')
    const body = parseRecord(text)
    if (!ok) {
      const { code, detail } = body
      const reason = typeof detail === 'string' && detail ? detail : `HTTP ${status}`
      if (status !== 401 && status !== 403) return refuse('unreachable', reason)
      return code === 'unauthorized' || loginWall.test(reason)
        ? refuse('unsupported', 'desktop-endpoint-missing')
        : refuse('unauthorized', reason)
    }
    const grant = granted.safeParse(body)
    if (!grant.success) return refuse('unsupported', 'empty-secret')
    const { qem_secret: secret, qem_url, workdir, user } = grant.data
    const backend = withoutTrailingSlashes(qem_url?.trim() ?? '') || qemBase
    return { ok: true, code: 'ok', hoxBase, qemBase: backend, secret, workdir, user }
  } catch (error) {
    return refuse('unreachable', errorText(error))
  }
}
