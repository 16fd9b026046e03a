import type { AqoContributeStatus } from '../../bridge/records/aqo'
import { findBackendCli, runBackendCli } from '../backend/backendCli'
import { errorText } from '../errors'
import { log } from '../log'
import { isRecord } from '../records'
import { repeat } from './repeat'

// Regularly sends what the agent has learned to the platform. The backend's command-line tool
// decides what to send, if anything.

const minute = 60_000

export function startContributions(): void {
  if (!findBackendCli()) return
  repeat(() => runTool('trace'), { firstMs: 3 * minute, everyMs: 10 * minute })
  repeat(() => runTool('contribute'), { firstMs: 5 * minute, everyMs: 30 * minute })
}

async function runTool(command: 'contribute' | 'trace'): Promise<void> {
  const program = findBackendCli()
  if (!program) return
  const { code, stderr } = await runBackendCli(program, ['aqo', command])
  if (code > 0) log.warn(`AQO ${command} skipped: ${stderr.trim().slice(0, 200)}`)
  else if (code < 0) log.warn(`AQO ${command} failed: ${stderr}`)
}

const noStatus: AqoContributeStatus = {
  ok: false,
  enabled: true,
  total: 0,
  pending: 0,
  adopted: 0,
  today: 0,
  daily_cap: 30,
  signed_in: false,
}

export async function readContributeStatus(): Promise<AqoContributeStatus> {
  const program = findBackendCli()
  if (!program) return noStatus
  try {
    const { code, stdout } = await runBackendCli(program, ['aqo', 'contribute', '--status'])
    const status: unknown = JSON.parse(stdout.trim().split('\n').at(-1) ?? '')
    if (!isRecord(status)) throw new Error('The status is no record')
    return { ...noStatus, ...status, ok: code === 0 }
  } catch (error) {
    log.warn(`AQO contribute status failed: ${errorText(error)}`)
    return noStatus
  }
}

export async function setContributeEnabled(
  enabled: boolean,
): Promise<{ ok: boolean; enabled: boolean }> {
  const program = findBackendCli()
  if (!program) return { ok: false, enabled: false }
  const wanted = enabled ? '--enable' : '--disable'
  const { code } = await runBackendCli(program, ['aqo', 'contribute', wanted, '--json'])
  return { ok: code === 0, enabled }
}
