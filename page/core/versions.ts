/** Releases are named with and without the "v". */
export const withoutV = (version: string) => version.replace(/^v/, '')

/** Below 0 when the first version is the older one, 0 when they are the same. */
export function compareTyvVersions(one: string, other: string): -1 | 0 | 1 {
  const ours = toNumbers(one)
  const theirs = toNumbers(other)
  for (let part = 0; part < Math.max(ours.length, theirs.length); part++) {
    const difference = (ours[part] ?? 0) - (theirs[part] ?? 0)
    if (difference !== 0) return difference < 0 ? -1 : 1
  }
  return 0
}

/** Whether the first version is the newer one. */
export const compareVersions = (one: string, other: string): boolean =>
  compareTyvVersions(one, other) > 0

const toNumbers = (version: string) =>
  withoutV(version)
    .split('.')
    .map((part) => Number.parseInt(part, 10) || 0)
