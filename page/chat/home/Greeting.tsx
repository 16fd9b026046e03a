/*
 * Draws the clock, a greeting for the hour and, when there is one, the line from
 * `pickHubIdentityLine`. The greeting and the line both use the `now` of the clock hook, so they
 * agree with the time shown. The line also depends on the platform configuration and the aqo
 * status.
 */
import { useIntl } from 'react-intl'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { isWindowOnSite, usePlatformMode } from '../../core/session/platformMode'
import { useClock } from './clock'
import { hubMessages as messages } from './messages'
import { pickHubIdentityLine } from './pickHubIdentityLine'
import { useSiteRefusal } from './useSiteRefusal'

/**
 * Hours 0 to 11 are morning, 12 to 17 afternoon and 18 to 23 evening.
 */
function greetingFor(hour: number) {
  if (hour < 12) return messages.goodMorning
  return hour < 18 ? messages.goodAfternoon : messages.goodEvening
}

/** Clock and greeting on the home screen. */
export function Greeting() {
  const intl = useIntl()
  const { time, meridiem, startsWithMeridiem, now } = useClock()
  const { config } = usePlatformMode()
  const isOnSite = isWindowOnSite()
  const isRefused = useSiteRefusal(isOnSite)
  // Without a configuration this stays falsy and no line is picked. `enabled` comes after the
  // spread, so it overrides the configured value.
  const externalQemd = config && {
    ...config,
    enabled: isOnSite,
    secret: isRefused ? '' : config.secret,
  }
  const aqoStatus = useAqoStatus()
  const identity = externalQemd && pickHubIdentityLine(intl, { externalQemd, aqoStatus, now })

  // Built once and placed before or after the time, depending on `startsWithMeridiem`.
  const period = meridiem && <span className="font-light text-2xl tracking-normal">{meridiem}</span>

  return (
    <header className="@container mt-auto text-center">
      <p className="flex items-baseline justify-center gap-3 font-extralight text-[min(6rem,25cqw)] tabular-nums leading-none tracking-tight">
        {startsWithMeridiem && period}
        {time}
        {!startsWithMeridiem && period}
      </p>
      <h1 className="mt-6 font-medium text-2xl">
        {intl.formatMessage(greetingFor(now.getHours()))}
      </h1>
      {/* The minimum height reserves space, so that nothing moves when the line appears. */}
      <p data-testid={identity && 'hub-identity-line'} className="mt-2 min-h-6 text-text-secondary">
        {identity}
      </p>
    </header>
  )
}
