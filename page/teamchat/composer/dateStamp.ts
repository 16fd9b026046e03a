import { clockKey, dayKey } from '../../core/localTime'

/** Local time for file names, such as `20250320-0910`. */
export function dateStamp(time: Date, { hasSeconds }: { hasSeconds: boolean }): string {
  const clock = clockKey(time).replaceAll(':', '')
  return `${dayKey(time).replaceAll('-', '')}-${hasSeconds ? clock : clock.slice(0, 4)}`
}
