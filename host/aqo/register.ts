import type { AqoSessionEvent } from '../../bridge/records/aqo'
import { broadcast, handle } from '../bridge'
import { log } from '../log'
import { isRecord } from '../settings/recordFile'
import { setUnreadBadge } from '../system/tray'
import { fetchAdapterManifest, isAdapterAvailable } from './adapterDistribution'
import { AqoClient } from './aqoClient'
import { readCatalogue, saveCatalogue } from './marketCatalogue'

/** The application's one session with the platform; other parts of the host ask it who is there. */
export const aqoClient = new AqoClient(announce)

const toolName = /^[a-z][a-z0-9_.]{1,40}$/

/** What pages ask of the Aqo platform. */
export function registerAqo(): void {
  handle('aqoCatalogGet', readCatalogue)
  handle('aqoCatalogSet', (_sender, catalogue) => saveCatalogue(catalogue))
  handle('aqoMcpDistManifest', (_sender, serverUrl) => fetchAdapterManifest(serverUrl))
  handle('aqoMcpDistHead', (_sender, packageUrl) => isAdapterAvailable(packageUrl))
  answerSessionCalls(aqoClient)
}

function answerSessionCalls(client: AqoClient): void {
  client.start().catch((error) => log.error('AQO session start failed:', error))

  handle('aqoGetStatus', () => client.getStatus())
  handle('aqoLogin', (_sender, login) => {
    const { server, account, password } = login ?? {}
    if (![server, account, password].every((text) => typeof text === 'string')) {
      throw new Error('aqo:login: invalid arguments')
    }
    return client.login({ server, account, password })
  })
  handle('aqoLogout', () => client.logout())
  handle('aqoSessionApiCall', (_sender, tool, args) => {
    if (typeof tool !== 'string' || !toolName.test(tool)) {
      throw new Error(`aqo:sessionApiCall: invalid tool (${JSON.stringify(tool)})`)
    }
    return client.sessionApiCall(tool, isRecord(args) ? args : undefined)
  })
  handle('setAqoBadge', (_sender, count) => {
    setUnreadBadge(Number.isFinite(count) ? count : 0)
    return { ok: true }
  })
}

function announce(event: AqoSessionEvent): void {
  broadcast('aqo-session-event', event)
  if (event.type === 'status' && !event.status.loggedIn) setUnreadBadge(0)
}
