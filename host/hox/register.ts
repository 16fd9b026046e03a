import { backendHttpGet } from '../backend/backendHttpGet'
import { trustStore } from '../backend/backends'
import { handle } from '../bridge'
import { errorText } from '../errors'
import { prefixed } from '../log'
import { onSettingChange } from '../settings/changeSetting'
import { loadSettings } from '../settings/settings'
import { discoverHoxSites } from './discover'
import { warnOfForgottenSignIn } from './forgottenSignIn'
import { probeHoxSite } from './probeHoxSite'
import { signInHoxSite } from './signIn'
import { fetchHoxMenu } from './workbenchMenu'

/** Answers the pages' requests about the Hox platform. */
export function registerHox(): void {
  const log = prefixed('[hox-backend]')
  onSettingChange('externalQemd', warnOfForgottenSignIn)

  handle('hoxDiscover', async () => {
    try {
      const candidates = await discoverHoxSites()
      log.info(`hox discover: ${candidates.length} candidate(s)`)
      return { ok: true, candidates }
    } catch (error) {
      log.info(`hox discover: ${errorText(error)}`)
      return { ok: false, candidates: [], error: errorText(error) }
    }
  })
  handle('hoxProbe', async (_sender, { url, secret }) => {
    const { externalQemd } = loadSettings()
    const certFingerprint = url === externalQemd.url ? externalQemd.certFingerprint : undefined
    const services = { request: backendHttpGet, trustStore }
    const probe = await probeHoxSite({ url, secret, certFingerprint }, services)
    log.info(`hox probe: ${probe.code} ${probe.qemBase ?? ''}`)
    return probe
  })
  handle('hoxSignIn', async (_sender, { base, account, password }) => {
    if (![base, account, password].every((text) => typeof text === 'string')) {
      return { ok: false, code: 'invalid', error: 'invalid arguments' }
    }
    const result = await signInHoxSite({ base, account, password })
    log.info(`hox sign-in: ${result.code} ${result.hoxBase ?? ''}`)
    return result
  })
  handle('hoxFetchMenu', async (_sender, site) => {
    const menu = await fetchHoxMenu(site)
    log.info(`hox menu: ${menu.ok ? `${menu.sections.length} section(s)` : menu.error}`)
    return menu
  })
}
