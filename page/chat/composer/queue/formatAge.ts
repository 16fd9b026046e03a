const minute = 60_000
const hour = 60 * minute

/** Formats a message's waiting time in short form, such as "5m". */
export function formatAge(milliseconds: number): string {
  if (milliseconds < minute) return 'now'
  return milliseconds < hour
    ? `${Math.floor(milliseconds / minute)}m`
    : `${Math.floor(milliseconds / hour)}h`
}
