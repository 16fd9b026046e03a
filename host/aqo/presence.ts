import { networkInterfaces } from 'node:os'
import { app } from 'electron'
import * as buildSettings from '../../bridge/buildSettings'
import { findBackendCli } from '../backend/backendCli'
import { errorText } from '../errors'
import { log } from '../log'
import { sendRequest } from '../web/sendRequest'
import type { AqoClient } from './aqoClient'
import { findPosition } from './position'
import { repeat } from './repeat'

const mostAddresses = 8
const privateAddress = /^(10\.|192\.168\.|172\.(1[6-9]|2\d|3[01])\.)/

/** Tells the platform now and then that its user is at work, and where. */
export function startPresence(client: AqoClient): void {
  if (!findBackendCli()) return
  let told = ''
  const report = async () => {
    if (!client.user) return
    const problem = await sendPresence(client)
    if (problem && problem !== told) log.info(`AQO presence ${problem}`)
    told = problem
  }
  repeat(report, { firstMs: 20_000, everyMs: 120_000 })
}

/** Answers what went wrong; empty when nothing did. */
async function sendPresence(client: AqoClient): Promise<string> {
  const [geo, office] = await Promise.all([findPosition(), reachesOffice()])
  const lan = listPrivateAddresses()
  try {
    const answer = await client.call('qem_ping', {
      client: `qem-desktop/${app.getVersion()}`,
      ...(geo && { geo }),
      ...(lan.length > 0 && { lan }),
      office: office ? 1 : 0,
    })
    if (!answer || answer.ok) return ''
    return `skipped: HTTP ${answer.status} ${answer.error ?? ''}`.trim()
  } catch (error) {
    return `failed: ${errorText(error)}`
  }
}

function listPrivateAddresses(interfaces = networkInterfaces()): string[] {
  return Object.values(interfaces)
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal, address }) => {
      return family === 'IPv4' && !internal && privateAddress.test(address)
    })
    .map(({ address }) => address)
    .slice(0, mostAddresses)
}

/** Any answer will do: the address exists only in the office. */
async function reachesOffice(): Promise<boolean> {
  try {
    const signal = AbortSignal.timeout(1200)
    const { body } = await sendRequest(process.env.QEM_OFFICE_PROBE || buildSettings.officeProbe, {
      signal,
    })
    body.destroy()
    return true
  } catch {
    return false
  }
}
