import { vi } from 'vitest'
import type { BackgroundJob } from '../../../protocol/records/jobs'

// Replaces `core/acp/connection` in tests of background services. All windows of a test share this
// backend.

type Params = Record<string, unknown>

/** Requests from all windows, in order. */
export const sent: [method: string, params: Params][] = []
export const jobs: BackgroundJob[] = []
const openTurns: { end: () => void; fail: (error: Error) => void }[] = []
const followers = new Set<(reconnecting: boolean) => void>()
let reconnecting = false

const paramsOf = (wanted: string) =>
  sent.filter(([method]) => method === wanted).map(([, params]) => params)

export const countSent = (method: string) => paramsOf(method).length

/** Returns the text of each prompt, with "[image]" for images. */
export const prompts = () =>
  paramsOf('session/prompt').map(({ prompt }) =>
    (prompt as { text?: string }[]).map(({ text = '[image]' }) => text).join(' '),
  )

async function request(method: string, params: Params) {
  sent.push([method, params])
  if (method !== 'session/prompt') return {}
  return new Promise((resolve, reject) => {
    openTurns.push({ end: () => resolve({ stopReason: 'end_turn' }), fail: reject })
  })
}

let claims = Promise.resolve()

/** Delays the responses to job claims until the returned function is called. */
export function holdClaims() {
  let release = () => {}
  claims = new Promise((resolve) => {
    release = resolve
  })
  return async () => {
    release()
    await pass(0)
  }
}

const answers: Params = {
  jobsList_unstable: async () => ({ jobs: structuredClone(jobs) }),
  async jobsClaim_unstable({ jobId }: { jobId: string }) {
    await claims
    const job = jobs.find(({ id }) => id === jobId)
    if (!job || job.claimed) throw new Error('Claimed already')
    job.claimed = true
    return { job }
  },
}

const client = {
  connection: { agent: { request, notify: request } },
  qem: new Proxy(answers, {
    get: (known, name) =>
      known[String(name)] ?? ((params: Params) => request(String(name), params)),
  }),
}

export const getAcpClient = async () => client
export const isAcpReconnecting = () => reconnecting
export const reconnectAcpNow = () => {}
export function subscribeAcpReconnecting(follower: (reconnecting: boolean) => void) {
  followers.add(follower)
  return () => followers.delete(follower)
}

export async function setReconnecting(value: boolean) {
  reconnecting = value
  for (const follower of followers) follower(value)
  for (const { fail } of openTurns.splice(0)) fail(new Error('ACP connection closed'))
  await pass(0)
}

export const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

export async function endTurn(error?: string) {
  const turn = openTurns.shift()
  if (error) turn?.fail(new Error(error))
  else turn?.end()
  await pass(0)
}

/** Call before each test. */
export function resetConnection() {
  sent.length = 0
  jobs.length = 0
  openTurns.length = 0
  followers.clear()
  reconnecting = false
}
