import type {
  AqoLogin,
  AqoSessionEvent,
  AqoSmsCode,
  AqoSmsLogin,
  AqoStatus,
  AqoUser,
  AqoWxPoll,
  AqoWxTicket,
  RawAnswer,
} from '../../bridge/records/aqo'
import { inOrder } from '../files/inOrder'
import { isRecord, withoutNulls } from '../records'
import { type AqoCredentials, credentialStore } from './credentials'
import { findLegacyToken, type LegacyToken } from './legacyToken'
import { AqoLoginError, type PlatformAnswer, postAqoTool, toServerOrigin } from './platformCall'
import * as signIn from './signIn'

const notSignedIn: RawAnswer = {
  status: 401,
  body: JSON.stringify({ ok: false, code: 'not_logged_in', error: 'Not signed in to AQO' }),
}

const refusesToken = ({ status }: PlatformAnswer) => status === 401 || status === 403

const renewBeforeMs = 7 * 24 * 60 * 60_000

/** The members of a user by which pages tell what the user may see. */
const rankMembers = ['nature', 'role_label', 'duty', 'level', 'level_code'] as const

/** The application's one session with the Aqo platform. */
export class AqoClient {
  private credentials?: AqoCredentials
  /** The platform has refused the token; the credentials stay for the next sign-in. */
  private needRelogin = false
  private loginMethod?: AqoStatus['loginMethod']
  private legacy?: LegacyToken
  private loading: Promise<void> = Promise.resolve()
  /** For changes of the credentials that are held: none may store what another has replaced. */
  private readonly inTurn = inOrder()

  constructor(
    private readonly tell: (event: AqoSessionEvent) => void,
    /** Somebody has signed in, out, or is still signed in from the last run. */
    private readonly signInChanged: () => void = () => {},
  ) {}

  /** Takes up the sign-in of the last run. */
  async start(): Promise<AqoStatus> {
    this.loading = this.loadCredentials()
    await this.loading
    this.signInChanged()
    void this.enrichUser()
    return this.tellStatus()
  }

  private async loadCredentials(): Promise<void> {
    const [stored, legacy] = await Promise.all([credentialStore.read(), findLegacyToken()])
    this.credentials ??= stored
    this.legacy = legacy
  }

  /** Waits for stored credentials, so that nobody takes a user for signed out too early. */
  async getStatus(): Promise<AqoStatus> {
    await this.loading
    return this.status()
  }

  /** The signed-in user; undefined as well while the platform asks for a new sign-in. */
  get user(): AqoUser | undefined {
    return this.needRelogin ? undefined : this.credentials?.user
  }

  /** What the host's own requests to the platform need. */
  get access(): { server: string; token: string } | undefined {
    return this.credentials
  }

  private status(): AqoStatus {
    const { credentials, legacy, needRelogin } = this
    const status = credentials?.user.status
    return {
      loggedIn: this.user !== undefined,
      needRelogin: credentials !== undefined && needRelogin,
      server: (credentials ?? legacy)?.server ?? '',
      cliAvailable: credentialStore.isAvailable(),
      restricted: status === 'pending' || status === 'rejected',
      ...(credentials && {
        user: credentials.user,
        tokenExpiresAt: credentials.expires_at,
        loginMethod: this.loginMethod,
      }),
      ...(!credentials && legacy && { legacyPlaintextToken: { server: legacy.server } }),
    }
  }

  private tellStatus(): AqoStatus {
    const status = this.status()
    this.tell({ type: 'status', status })
    return status
  }

  async login({ server, account, password }: AqoLogin): Promise<AqoStatus> {
    const origin = originToSignIn(server)
    const grant = await signIn.signInByPassword(origin, account, password)
    return this.adopt(origin, grant, 'password')
  }

  async sendSmsCode({ server, phone }: AqoSmsCode): Promise<{ dev: boolean; msg: string }> {
    return signIn.sendSmsCode(originToSignIn(server), phone)
  }

  async loginSms({ server, phone, code }: AqoSmsLogin): Promise<AqoStatus> {
    const origin = originToSignIn(server)
    return this.adopt(origin, await signIn.signInBySms(origin, phone, code), 'sms')
  }

  async startWxLogin({ server }: { server: string }): Promise<{ ticket: string; qr: string }> {
    return signIn.startWxSignIn(originToSignIn(server))
  }

  async pollWxLogin({ server, ticket }: AqoWxTicket): Promise<AqoWxPoll> {
    const origin = originToSignIn(server)
    const progress = await signIn.pollWxSignIn(origin, ticket)
    if (typeof progress === 'string') return { status: progress }
    return { status: 'ok', session: await this.adopt(origin, progress, 'wechat') }
  }

  /** Signs in with the token that an older version has left behind. */
  async adoptLegacyToken(): Promise<AqoStatus> {
    if (!credentialStore.isAvailable()) throw new AqoLoginError('cli_unavailable')
    this.legacy = await findLegacyToken()
    if (!this.legacy) return this.status()
    const { server, token } = this.legacy
    const { ok, data } = await postAqoTool({ server, token, tool: 'whoami' })
    if (!ok) throw new AqoLoginError('invalid_credentials')
    return this.adopt(server, { token, expires_at: '', user: userOf(data) ?? {} }, 'token')
  }

  private async adopt(
    server: string,
    grant: signIn.Grant,
    method: AqoStatus['loginMethod'],
  ): Promise<AqoStatus> {
    const credentials = { server, ...grant }
    await credentialStore.save(credentials)
    this.credentials = credentials
    this.legacy = undefined
    this.needRelogin = false
    this.loginMethod = method
    this.signInChanged()
    void this.enrichUser()
    return this.tellStatus()
  }

  async logout(): Promise<AqoStatus> {
    const { credentials } = this
    // First of all, so that nothing still under way stores them again.
    this.credentials = undefined
    this.needRelogin = false
    this.loginMethod = undefined
    this.signInChanged()
    if (credentials) {
      // Before the platform is told, which may take long: by then somebody may have signed in again.
      await credentialStore.remove().catch(() => undefined)
      await postAqoTool({ ...credentials, tool: 'auth.logout' }).catch(() => undefined)
    }
    this.legacy = await findLegacyToken()
    return this.tellStatus()
  }

  /** Passes a page's call on to the platform, in the name of the signed-in user. */
  async sessionApiCall(tool: string, args?: Record<string, unknown>): Promise<RawAnswer> {
    const answer = await this.call(tool, args)
    return answer ? { status: answer.status, body: answer.raw } : notSignedIn
  }

  /** Calls a tool in the user's name; undefined when nobody is signed in. */
  async call(tool: string, args?: Record<string, unknown>): Promise<PlatformAnswer | undefined> {
    const { credentials } = this
    if (!credentials) return undefined
    const { server, token } = credentials
    const answer = await postAqoTool({ server, token, tool, args })
    if (refusesToken(answer) && this.holds(credentials) && !this.needRelogin) {
      this.needRelogin = true
      this.tellStatus()
    }
    return answer
  }

  /** False when the user has signed out or in anew meanwhile. */
  private holds = ({ token }: AqoCredentials) => token === this.credentials?.token

  /** Asks for a new token in the last week of the old one. */
  renewToken(): Promise<void> {
    return this.inTurn(async () => {
      const { credentials } = this
      if (!credentials || !(Date.parse(credentials.expires_at) - Date.now() < renewBeforeMs)) return
      const answer = await this.call('auth.refresh')
      const renewed = signIn.grant.safeParse(answer?.data)
      if (!answer?.ok || !renewed.success || !this.holds(credentials)) return
      const { token, expires_at } = renewed.data
      const next = { ...credentials, token, expires_at: expires_at || credentials.expires_at }
      await credentialStore.save(next)
      if (!this.holds(credentials)) return
      this.credentials = next
      // A call that bore the old token meanwhile may have been refused.
      this.needRelogin = false
      this.tellStatus()
    })
  }

  /** Asks for what a sign-in leaves out of the user's record. Without an answer it stays so. */
  private enrichUser(): Promise<void> {
    return this.inTurn(async () => {
      const { credentials } = this
      if (!credentials) return
      try {
        const { server, token } = credentials
        const { ok, data } = await postAqoTool({ server, token, tool: 'whoami' })
        const user = userOf(data)
        if (!ok || !user?.role || !this.holds(credentials)) return
        const enriched: AqoUser = { ...credentials.user, ...user }
        if (rankMembers.every((member) => enriched[member] === credentials.user[member])) return
        this.credentials = { ...credentials, user: enriched }
        this.tellStatus()
        await credentialStore.save(this.credentials)
      } catch {
        // The next start asks again.
      }
    })
  }
}

/** Every way to sign in begins with this: the server's origin, and a place for credentials. */
function originToSignIn(server: string): string {
  if (!credentialStore.isAvailable()) throw new AqoLoginError('cli_unavailable')
  const origin = toServerOrigin(server)
  if (!origin) throw new AqoLoginError('invalid_server')
  return origin
}

function userOf(data: unknown): AqoUser | undefined {
  const user = isRecord(data) && isRecord(data.user) ? data.user : data
  return isRecord(user) ? withoutNulls(user) : undefined
}
