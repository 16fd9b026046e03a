import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'

const refreshMs = 30_000

interface ClockTime {
  time: string
  /** Such as AM or PM; empty where people count to 24. */
  meridiem: string
  /** As in 下午2:05. */
  startsWithMeridiem: boolean
}

/** The time of day as people of that language read it from a clock. */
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

/** The present time, half a minute late at most. */
export function useClock(): ClockTime & { now: Date } {
  const { locale } = useIntl()
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), refreshMs)
    return () => clearInterval(timer)
  }, [])
  return { ...formatClockTime(now, locale), now }
}
