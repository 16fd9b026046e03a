const twoDigits = (value: number) => String(value).padStart(2, '0')

/** The local date as `YYYY-MM-DD`. */
export const dayKey = (date: Date): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-')

/** The local time of day as `HH:MM:SS`. */
export const clockKey = (date: Date): string =>
  [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':')
