const minute = 60_000
const hour = 60 * minute

/** How long a message has waited, as short as can be. */
export function formatAge(milliseconds: number): string {
  if (milliseconds < minute) return 'now'
  return milliseconds < hour
    ? `${Math.floor(milliseconds / minute)}m`
    : `${Math.floor(milliseconds / hour)}h`
}
