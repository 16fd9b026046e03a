import { z } from 'zod'
import type { BackendFailureKind } from '../../../bridge/records/backend'
import { errorText } from '../../errors'
import { RedirectPolicyError } from '../../web/redirects'
import type { HttpAnswer, HttpGet } from '../backendHttpGet'
import { findBackend } from './externalRedirects'

export type ProbeResult =
  | { ok: true; detail: string; resolvedUrl: string }
  | { ok: false; detail: string; kind: BackendFailureKind; retryable: boolean }

const probeMs = 5000

/** Checks that the server answers, and where its address redirects to. */
export const probeStatus = (request: HttpGet, url: string, pinnedHostname: string | null) =>
  probe(async (signal) => {
    const { url: resolvedUrl, hop } = await findBackend(request, url, pinnedHostname, signal)
    const answer = `GET /status returned ${hop.status}`
    return hop.status >= 200 && hop.status < 300
      ? { ok: true, detail: `${answer}.`, resolvedUrl }
      : refusal(hop, `${answer} ${hop.statusText}.`)
  })

/** Finds where the ACP address redirects to. Any answer will do, as the secret isn't sent yet. */
export const probeAcpAddress = (request: HttpGet, url: string, pinnedHostname: string | null) =>
  probe(async (signal) => {
    const { url: resolvedUrl } = await findBackend(request, url, pinnedHostname, signal)
    return { ok: true, detail: '', resolvedUrl }
  })

/** Checks the secret. The server answers 406 if it is valid, as this isn't a WebSocket request. */
export const probeSecret = (request: HttpGet, url: string, secret: string) =>
  probe(async (signal) => {
    const answer = await request(url, { headers: { 'X-Secret-Key': secret }, signal })
    const { status, statusText } = answer
    if (status === 406) {
      return { ok: true, detail: 'The backend accepted the secret key.', resolvedUrl: url }
    }
    if (status === 401 || status === 403) {
      const detail =
        backendMessage(answer.body) ??
        `The backend rejected the secret key (HTTP ${status}). It must match QEM_SERVER__SECRET_KEY on the backend.${proxyNote(answer)}`
      return { ok: false, detail, kind: 'unauthorized', retryable: false }
    }
    return refusal(answer, `GET /acp returned ${status} ${statusText}, expected 406.`)
  })

async function probe(run: (signal: AbortSignal) => Promise<ProbeResult>): Promise<ProbeResult> {
  try {
    return await run(AbortSignal.timeout(probeMs))
  } catch (error) {
    const detail = errorText(error)
    return error instanceof RedirectPolicyError
      ? { ok: false, detail, kind: 'protocol', retryable: false }
      : { ok: false, detail, kind: 'unreachable', retryable: !isPermanent(detail) }
  }
}

/** Whether retrying is pointless, as with an unknown host or a bad certificate. */
const isPermanent = (message: string) =>
  /ERR_(NAME_NOT_RESOLVED|CERT_|SSL_|UNSAFE_PORT|INVALID_URL)/.test(message)

function refusal(answer: HttpAnswer, detail: string): ProbeResult {
  const serverFault = answer.status >= 500
  return {
    ok: false,
    detail: detail + proxyNote(answer),
    kind: serverFault ? 'unreachable' : 'protocol',
    retryable: serverFault,
  }
}

function proxyNote(answer: HttpAnswer): string {
  const reported = answer.header('x-qx-cf-doorman-error')
  return reported && reported !== 'none'
    ? ` A proxy in front of the backend reported "${reported}".`
    : ''
}

const errorBody = z.union([
  z.object({ message: z.string().min(1) }).transform(({ message }) => message),
  z.object({ error: z.string().min(1) }).transform(({ error }) => error),
  z
    .object({ error: z.object({ message: z.string().min(1) }) })
    .transform(({ error }) => error.message),
])

function backendMessage(body = ''): string | null {
  try {
    return errorBody.parse(JSON.parse(body))
  } catch {
    return null
  }
}
