import type { IntlShape } from 'react-intl'
import type { AqoStatus } from '../../../bridge/records/aqo'
import type { ExternalQemd } from '../../../bridge/settings'
import { aqoDisplayName } from '../../core/aqo/displayName'
import { normalizeExternalServerUrl } from '../../core/session/externalServerUrl'
import { getPlatformMode } from '../../core/session/platformMode'
import { hubIdentityMessages as messages } from './messages'

interface Situation {
  externalQemd: ExternalQemd
  /** Null while loading. */
  aqoStatus: AqoStatus | null
  now: Date
}

const isLateNight = (date: Date) => date.getHours() >= 23 || date.getHours() < 5

/** Line below the greeting: addresses the user by name or names the connected site. */
export function pickHubIdentityLine(
  { formatMessage }: IntlShape,
  { externalQemd, aqoStatus, now }: Situation,
): string | undefined {
  const isLate = isLateNight(now)

  if (getPlatformMode(externalQemd) === 'hox') {
    const address = normalizeExternalServerUrl(externalQemd.url)
    if (!address) return undefined
    if (!externalQemd.secret) return formatMessage(messages.hoxNotConnected)
    const site = new URL(address).host
    return formatMessage(isLate ? messages.hoxLateNight : messages.hox, { site })
  }

  if (!aqoStatus) return undefined
  if (aqoStatus.needRelogin) return formatMessage(messages.aqoNeedRelogin)
  if (!aqoStatus.loggedIn)
    return formatMessage(isLate ? messages.lateNightNotLoggedIn : messages.notLoggedIn)
  const who = aqoStatus.user && aqoDisplayName(aqoStatus.user)
  if (!who) return undefined
  // A rejected user has no review to wait for. The account page tells what to do.
  const isInReview = aqoStatus.restricted && aqoStatus.user?.status !== 'rejected'
  if (isInReview) return formatMessage(messages.aqoRestricted, { who })
  return formatMessage(isLate ? messages.aqoLateNight : messages.aqo, { who })
}
