import { hostname } from 'node:os'
import type {
  AqoLogin,
  AqoSessionEvent,
  AqoStatus,
  AqoUser,
  RawAnswer,
} from '../../bridge/records/aqo'
import { isRecord } from '../settings/recordFile'
import { type AqoCredentials, credentialStore, grant } from './credentials'
import { AqoLoginError, type PlatformAnswer, postAqoTool, toServerOrigin } from './platformCall'

const device = `qem@${hostname()}`.slice(0, 32)

const notSignedIn: RawAnswer = {
  status: 401,
  body: JSON.stringify({ ok: false, code: 'not_logged_in', error: 'Not signed in to AQO' }),
}

const refusesToken = ({ status }: PlatformAnswer) => status === 401 || status === 403

/** The members of a user by which pages tell what the user may see. */
const rankMembers = ['nature', 'role_label', 'duty', 'level', 'level_code'] as const

/** The application's one session with the Aqo platform. */
export class AqoClient {
  private credentials?: AqoCredentials
  /** The platform has refused the token; the credentials stay for the next sign-in. */
  private needRelogin = false
  private loginMethod?: AqoStatus['loginMethod']
  private loading: Promise<void> = Promise.resolve()

  constructor(private readonly tell: (event: AqoSessionEvent) => void) {}

  /** Takes up the sign-in of the last run. */
  async start(): Promise<AqoStatus> {
    this.loading = this.loadCredentials()
    await this.loading
    void this.enrichUser()
    return this.tellStatus()
  }

  private async loadCredentials(): Promise<void> {
    const stored = await credentialStore.read()
    this.credentials ??= stored
  }

  /** Waits for stored credentials, so that nobody takes a user for signed out too early. */
  async getStatus(): Promise<AqoStatus> {
    await this.loading
    return this.status()
  }

  private status(): AqoStatus {
    const { credentials, needRelogin } = this
    const status = credentials?.user.status
    return {
      loggedIn: credentials !== undefined && !needRelogin,
      needRelogin: credentials !== undefined && needRelogin,
      server: credentials?.server ?? '',
      cliAvailable: credentialStore.isAvailable(),
      restricted: status === 'pending' || status === 'rejected',
      ...(credentials && {
        user: credentials.user,
        tokenExpiresAt: credentials.expires_at,
        loginMethod: this.loginMethod,
      }),
    }
  }

  private tellStatus(): AqoStatus {
    const status = this.status()
    this.tell({ type: 'status', status })
    return status
  }

  async login(login: AqoLogin): Promise<AqoStatus> {
    const server = this.prepareSignIn(login.server)
    const account = login.account.trim()
    if (!account || !login.password) throw new AqoLoginError('invalid_credentials')
    const args = { account, password: login.password, device }
    const answer = await postAqoTool({ server, tool: 'auth.token', args })
    if (answer.status === 401) throw new AqoLoginError('invalid_credentials')
    return this.adopt(server, answer, 'password')
  }

  /** Every way to sign in begins with this: the server's origin, and a place for credentials. */
  private prepareSignIn(server: string): string {
    if (!credentialStore.isAvailable()) throw new AqoLoginError('cli_unavailable')
    const origin = toServerOrigin(server)
    if (!origin) throw new AqoLoginError('invalid_server')
    return origin
  }

  private async adopt(
    server: string,
    { ok, data }: PlatformAnswer,
    method: AqoStatus['loginMethod'],
  ): Promise<AqoStatus> {
    const granted = grant.safeParse(data)
    if (!ok || !granted.success) throw new AqoLoginError('server_error')
    const credentials = { server, ...granted.data }
    await credentialStore.save(credentials)
    this.credentials = credentials
    this.needRelogin = false
    this.loginMethod = method
    void this.enrichUser()
    return this.tellStatus()
  }

  async logout(): Promise<AqoStatus> {
    if (this.credentials) {
      await this.call(this.credentials, 'auth.logout').catch(() => undefined)
      await credentialStore.remove().catch(() => undefined)
    }
    this.credentials = undefined
    this.needRelogin = false
    this.loginMethod = undefined
    return this.tellStatus()
  }

  /** Passes a page's call on to the platform, in the name of the signed-in user. */
  async sessionApiCall(tool: string, args?: Record<string, unknown>): Promise<RawAnswer> {
    const { credentials } = this
    if (!credentials) return notSignedIn
    const answer = await this.call(credentials, tool, args)
    if (refusesToken(answer) && this.holds(credentials) && !this.needRelogin) {
      this.needRelogin = true
      this.tellStatus()
    }
    return { status: answer.status, body: answer.raw }
  }

  /** False when the user has signed out or in anew meanwhile. */
  private holds = ({ token }: AqoCredentials) => token === this.credentials?.token

  private call(
    { server, token }: AqoCredentials,
    tool: string,
    args?: Record<string, unknown>,
  ): Promise<PlatformAnswer> {
    return postAqoTool({ server, token, tool, args })
  }

  /** Asks for what a sign-in leaves out of the user's record. Without an answer it stays so. */
  private async enrichUser(): Promise<void> {
    const { credentials } = this
    if (!credentials) return
    try {
      const { ok, data } = await this.call(credentials, 'whoami')
      const user = isRecord(data) && isRecord(data.user) ? data.user : data
      if (!ok || !isRecord(user) || !user.role || !this.holds(credentials)) return
      const enriched: AqoUser = { ...credentials.user, ...user }
      if (rankMembers.every((member) => enriched[member] === credentials.user[member])) return
      this.credentials = { ...credentials, user: enriched }
      this.tellStatus()
      await credentialStore.save(this.credentials)
    } catch {
      // The next start asks again.
    }
  }
}
