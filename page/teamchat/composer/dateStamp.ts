const twoDigits = (value: number) => String(value).padStart(2, '0')

/** A local time for the name of a file, such as `20250320-0910`. */
export function dateStamp(time: Date, { hasSeconds }: { hasSeconds: boolean }): string {
  const day = [time.getFullYear(), time.getMonth() + 1, time.getDate()].map(twoDigits).join('')
  const clock = [time.getHours(), time.getMinutes(), ...(hasSeconds ? [time.getSeconds()] : [])]
  return `${day}-${clock.map(twoDigits).join('')}`
}
