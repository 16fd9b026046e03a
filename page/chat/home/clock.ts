import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'

const refreshMs = 30_000

interface ClockTime {
  time: string
  /** "AM" or "PM" in the user's language; empty for 24-hour clocks. */
  meridiem: string
  /** Whether the meridiem precedes the time, as in 下午2:05. */
  startsWithMeridiem: boolean
}

/** Formats the time of day for a locale. */
export function formatClockTime(date: Date, locale: string): ClockTime {
  const format = new Intl.DateTimeFormat(locale, { hour: 'numeric', minute: '2-digit' })
  const parts = format.formatToParts(date)
  const isPeriod = ({ type }: Intl.DateTimeFormatPart) => type === 'dayPeriod'
  return {
    time: parts
      .filter((part) => !isPeriod(part))
      .map(({ value }) => value)
      .join('')
      .trim(),
    meridiem: parts.find(isPeriod)?.value ?? '',
    startsWithMeridiem: parts.findIndex(isPeriod) === 0,
  }
}

/** Returns the current time, updated every 30 seconds. */
export function useClock(): ClockTime & { now: Date } {
  const { locale } = useIntl()
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), refreshMs)
    return () => clearInterval(timer)
  }, [])
  return { ...formatClockTime(now, locale), now }
}
