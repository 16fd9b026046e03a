import { hostname } from 'node:os'
import { z } from 'zod'
import { isRecord, withoutNulls } from '../records'
import { AqoLoginError, type PlatformAnswer, postAqoTool } from './aqoRequests'

export const tokenForm = /^aqo_[0-9a-f]+$/

/** Result of a sign-in. A token of any other form is refused. */
export const grant = z.object({
  token: z.string().regex(tokenForm),
  expires_at: z.string().catch(''),
  user: z.record(z.string(), z.unknown()).catch({}).transform(withoutNulls),
})
export type Grant = z.infer<typeof grant>

const renewBeforeMs = 7 * 24 * 60 * 60_000

/** Whether the token should be renewed. */
export const expiresSoon = ({ expires_at }: Pick<Grant, 'expires_at'>): boolean =>
  Date.parse(expires_at) - Date.now() < renewBeforeMs

const device = `qem@${hostname()}`.slice(0, 32)

const ask = (server: string, tool: string, args: Record<string, unknown> = {}) =>
  postAqoTool({ server, tool, args: { ...args, device } })

const reasonOf = ({ error }: PlatformAnswer) => (typeof error === 'string' ? error : undefined)

function takeGrant({ ok, data }: PlatformAnswer, reason?: string): Grant {
  const granted = grant.safeParse(data)
  if (!ok || !granted.success) throw new AqoLoginError('server_error', reason)
  return granted.data
}

export async function signInByPassword(
  server: string,
  typedAccount: string,
  password: string,
): Promise<Grant> {
  const account = typedAccount.trim()
  if (!account || !password) throw new AqoLoginError('invalid_credentials')
  const answer = await ask(server, 'auth.token', { account, password })
  if (answer.status === 401) throw new AqoLoginError('invalid_credentials')
  return takeGrant(answer)
}

const mobileNumber = /^1[3-9]\d{9}$/

export async function sendSmsCode(server: string, typedPhone: string) {
  const phone = typedPhone.trim()
  if (!mobileNumber.test(phone)) throw new AqoLoginError('invalid_phone')
  const answer = await ask(server, 'auth.sms.send', { phone })
  if (answer.status === 429) throw new AqoLoginError('rate_limited', reasonOf(answer))
  if (!answer.ok) throw new AqoLoginError('server_error', reasonOf(answer))
  const { dev, msg } = isRecord(answer.data) ? answer.data : {}
  return { dev: dev === true, msg: typeof msg === 'string' ? msg : '' }
}

export async function signInBySms(
  server: string,
  typedPhone: string,
  typedCode: string,
): Promise<Grant> {
  const [phone, code] = [typedPhone.trim(), typedCode.trim()]
  if (!phone || !code) throw new AqoLoginError('invalid_credentials')
  const answer = await ask(server, 'auth.token.sms', { phone, code })
  if (answer.status === 401) throw new AqoLoginError('invalid_credentials', reasonOf(answer))
  return takeGrant(answer, reasonOf(answer))
}

const wxTicket = z.object({ ticket: z.string().min(1), qr: z.string().min(1) })

export async function startWxSignIn(server: string): Promise<z.infer<typeof wxTicket>> {
  const answer = await ask(server, 'auth.wx.create')
  const started = wxTicket.safeParse(answer.data)
  if (!answer.ok || !started.success) throw new AqoLoginError('server_error', reasonOf(answer))
  return started.data
}

/** The sign-in's result once the user has confirmed the QR code, until then its progress. */
export async function pollWxSignIn(
  server: string,
  ticket: string,
): Promise<Grant | 'waiting' | 'need_bind' | 'expired'> {
  const answer = await ask(server, 'auth.wx.poll', { ticket })
  if (!answer.ok) throw new AqoLoginError('server_error', reasonOf(answer))
  const { status, token } = isRecord(answer.data) ? answer.data : {}
  if (status === 'ok' || token) return takeGrant(answer)
  return status === 'waiting' || status === 'need_bind' ? status : 'expired'
}
