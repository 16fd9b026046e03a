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

export type AqoWxPoll =
  { status: 'ok'; session: AqoStatus } | { status: 'waiting' | 'need_bind' | 'expired' }

export interface AqoApiCall {
  tool: 'whoami' | 'skill_list'
  serverUrl: string
  token: string
}

/** A platform's answer: its status and the body as it came. */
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
}

export interface AqoContractDownload {
  id: string
  fileName: string
}

export type AqoContractResult =
  | { success: true; filePath: string; bytes: number }
  | { success: false; canceled?: true; error?: string }

export type AqoEcosystemStats =
  { ok: true; [field: string]: unknown } | { ok: false; error: string }
