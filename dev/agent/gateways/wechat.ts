import { randomUUID } from 'node:crypto'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { z } from 'zod'
import type { GatewayInfo, QrLoginStatus } from '../../../protocol/records/gateways'
import { configFolder } from '../state/folders'
import { recordFile } from '../state/recordFile'

// Simulates binding an account: each QR code counts as scanned and confirmed after some seconds.

const stepMs = 2000
const steps: QrLoginStatus['status'][] = ['wait', 'scaned', 'confirmed']
const expiresInSeconds = 300

const gateway = recordFile(
  join(configFolder, 'gateway_wechat.json'),
  z.object({ accountId: z.string().optional(), running: z.boolean() }),
  { running: false },
)
/** Login key to the index of its current step. */
const logins = new Map<string, number>()

export function listGateways(): GatewayInfo[] {
  const { accountId, running } = gateway.read()
  return [
    {
      gatewayType: 'wechat',
      running,
      configured: accountId !== undefined,
      pairedUsers: [],
      info: accountId ? { account_id: accountId } : {},
    },
  ]
}

function check(type: string): void {
  if (type !== 'wechat') throw new Error(`There is no gateway "${type}"`)
}

export function setRunning(type: string, running: boolean): void {
  check(type)
  gateway.change((stored) => {
    if (running && !stored.accountId) throw new Error('No WeChat account is bound')
    stored.running = running
  })
}

export function removeGateway(type: string): void {
  check(type)
  gateway.change((stored) => {
    stored.accountId = undefined
    stored.running = false
  })
}

export function startLogin() {
  const sessionKey = randomUUID()
  logins.set(sessionKey, 0)
  return { sessionKey, qrContent: `https://example.com/bind/${sessionKey}`, expiresInSeconds }
}

export async function waitForLogin(sessionKey: string): Promise<QrLoginStatus> {
  const step = logins.get(sessionKey)
  if (step === undefined) return { status: 'expired', bound: false }
  await setTimeout(stepMs)
  logins.set(sessionKey, step + 1)
  const status = steps[step] ?? 'confirmed'
  if (status !== 'confirmed') return { status, bound: false }
  logins.delete(sessionKey)
  const accountId = 'wx_development'
  gateway.change((stored) => {
    stored.accountId = accountId
    stored.running = true
  })
  return { status, accountId, bound: true }
}
