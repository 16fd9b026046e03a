import { backendHttpGet } from '../backend/backendHttpGet'
import { trustStore } from '../backend/backends'
import { handle } from '../bridge'
import { prefixed } from '../log'
import { loadSettings } from '../settings/settings'
import { probeHoxSite } from './probeHoxSite'

/** The client of the Hox platform. */
export function registerHox(): void {
  const log = prefixed('[hox-backend]')

  handle('hoxProbe', async (_sender, { url, secret }) => {
    const { externalQemd } = loadSettings()
    const certFingerprint = url === externalQemd.url ? externalQemd.certFingerprint : undefined
    const services = { request: backendHttpGet, trustStore }
    const probe = await probeHoxSite({ url, secret, certFingerprint }, services)
    log.info(`hox probe: ${probe.code} ${probe.qemBase ?? ''}`)
    return probe
  })
}
