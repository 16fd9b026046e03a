export interface HoxSite {
  qemBase: string
  hoxBase: string
}

export interface HoxDiscovery {
  ok: boolean
  candidates: (HoxSite & { latencyMs: number })[]
  error?: string
}

export interface HoxProbe extends Partial<HoxSite> {
  ok: boolean
  code: 'ok' | 'unauthorized' | 'unreachable' | 'invalid' | 'not-configured'
  latencyMs?: number
  detail?: string
}

export interface HoxSignIn {
  base: string
  account: string
  password: string
}

export interface HoxSignInResult extends Partial<HoxSite> {
  ok: boolean
  code: 'ok' | 'unsupported' | 'unauthorized' | 'unreachable' | 'invalid'
  error?: string
  secret?: string
  workdir?: string
  user?: { id?: string; name?: string; role?: string }
}

export type HoxMenu =
  | { ok: true; view?: 'customer' | 'build'; role?: string; sections: unknown[] }
  | { ok: false; error: string }
