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

const maxAddresses = 8
const privateAddress = /^(10\.|192\.168\.|172\.(1[6-9]|2\d|3[01])\.)/

/** Regularly tells the platform that its user is at work, and where. */
export function startPresence(client: AqoClient): void {
  if (!findBackendCli()) return
  let lastProblem = ''
  const report = async () => {
    if (!client.user) return
    const problem = await sendPresence(client)
    if (problem && problem !== lastProblem) log.info(`AQO presence ${problem}`)
    lastProblem = problem
  }
  repeat(report, { firstMs: 20_000, everyMs: 120_000 })
}

/** Returns what went wrong, or an empty text. */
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

function listPrivateAddresses(): string[] {
  return Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal, address }) => {
      return family === 'IPv4' && !internal && privateAddress.test(address)
    })
    .map(({ address }) => address)
    .slice(0, maxAddresses)
}

/** Whether the computer is in the office's network: the address exists only there. */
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
