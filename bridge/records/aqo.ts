/** The signed-in user as the platform describes it; it may send more than the named fields. */
export interface AqoUser {
  id?: string
  account?: string
  name?: string
  role?: string
  role_label?: string
  nature?: string
  duty?: string
  duty_label?: string
  platform_role?: string
  level?: string
  level_code?: string
  status?: string
  reject_reason?: string
  has_contract?: boolean
  rating?: number
  [field: string]: unknown
}

export interface AqoStatus {
  loggedIn: boolean
  needRelogin: boolean
  server: string
  cliAvailable: boolean
  restricted: boolean
  user?: AqoUser
  tokenExpiresAt?: string
  loginMethod?: 'password' | 'sms' | 'wechat' | 'token'
  legacyPlaintextToken?: { server: string }
}

export interface AqoNotification {
  id?: string
  scene?: string
  title?: string
  body?: string
  read?: boolean
  created_at?: string
  [field: string]: unknown
}

export interface WatchLoop {
  id: string
  text: string
  createdAt: string
  dueAt?: string
  closedAt?: string
}

export interface WatchProfile {
  userId: string
  stage: string
  objective: string
  facts: {
    unread: number
    level?: string
    rating?: number
    hasApprovedLead?: boolean
    hasContract?: boolean
  }
  since: string
  updatedAt: string
  history: { stage: string; from: string }[]
  openLoops: WatchLoop[]
  sessionId?: string
  recipeId?: string
}

export type AqoSessionEvent =
  | { type: 'status'; status: AqoStatus }
  | { type: 'unread'; count: number }
  | { type: 'notify'; items: AqoNotification[] }
  | { type: 'watch'; profile: WatchProfile }

export interface AqoLogin {
  server: string
  account: string
  password: string
}

export interface AqoSmsCode {
  server: string
  phone: string
}

export interface AqoSmsLogin extends AqoSmsCode {
  code: string
}

export interface AqoWxTicket {
  server: string
  ticket: string
}

export type AqoWxPoll =
  { status: 'ok'; session: AqoStatus } | { status: 'waiting' | 'need_bind' | 'expired' }

export interface AqoApiCall {
  tool: 'whoami' | 'skill_list'
  serverUrl: string
  token: string
}

/** HTTP status and unparsed body of a platform's answer. */
export interface RawAnswer {
  status: number
  body: string
}

export interface AqoContributeStatus {
  ok: boolean
  enabled: boolean
  total: number
  pending: number
  adopted: number
  today: number
  daily_cap: number
  signed_in: boolean
  /** Tokens that the user's agent has used. */
  usage?: Partial<Record<'today' | 'window', { tokens?: number }>>
}

export interface AqoContractDownload {
  id: string
  fileName: string
}

export type AqoContractResult =
  | { success: true; filePath: string; bytes: number }
  | { success: false; canceled?: true; error?: string }

interface EcosystemFigure {
  lab: string
  unit: string
  sub: string
}

/** Statistics of the whole platform. Figures that it doesn't report are null. */
export interface AqoEcosystem {
  ok: true
  cut: string
  winLabel: string
  uptimeHours: number | null
  kpis: (EcosystemFigure & { raw: number | null; disp: string; win: string })[]
  reach: (EcosystemFigure & { v: number | null })[]
  tokens: {
    val: number | null
    unit: string
    qem: number | null
    hox: number | null
    pctQem: number | null
    pctHox: number | null
    req: number | null
  } | null
  mix: Record<'channel' | 'delivery' | 'platform' | 'newUsers', number | null> | null
}

export type AqoEcosystemStats = AqoEcosystem | { ok: false; error: string }
