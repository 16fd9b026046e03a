/** Returns -1 if `a` is older, 1 if it is newer. Missing and non-numeric parts count as 0. */
function compareParts(a: string, b: string): -1 | 0 | 1 {
  const numbersOf = (version: string) =>
    version.split('.').map((part) => Number.parseInt(part, 10) || 0)
  const [left, right] = [numbersOf(a), numbersOf(b)]
  for (let part = 0; part < Math.max(left.length, right.length); part += 1) {
    const difference = (left[part] ?? 0) - (right[part] ?? 0)
    if (difference !== 0) return difference < 0 ? -1 : 1
  }
  return 0
}

export const withoutV = (version: string): string => version.replace(/^v/, '')

export const isNewerVersion = (a: string, b: string): boolean => compareParts(a, b) > 0

/** Returns whether the first version of the command-line tool is newer. */
export const compareVersions = isNewerVersion

/** Compares versions of a platform's adapter. */
export const compareAdapterVersions = compareParts

/** Compares versions of the program that runs local models, with or without a leading "v". */
export const compareTyvVersions = (a: string, b: string): -1 | 0 | 1 =>
  compareParts(withoutV(a), withoutV(b))

const semver = /^v?(\d+\.\d+\.\d+)(?:[-+](.*))?$/i

/** Returns 1, 0 or -1 if `a` is newer, equal or older; undefined when a version is invalid. */
export function compareSemver(a: string, b: string): -1 | 0 | 1 | undefined {
  const left = a.trim().match(semver)
  const right = b.trim().match(semver)
  if (!left || !right) return undefined
  const [, leftNumbers = '', leftSuffix = ''] = left
  const [, rightNumbers = '', rightSuffix = ''] = right
  const order = compareParts(leftNumbers, rightNumbers)
  if (order !== 0 || leftSuffix === rightSuffix) return order
  // A final release is newer than its pre-releases.
  if (!leftSuffix || !rightSuffix) return leftSuffix ? -1 : 1
  return leftSuffix > rightSuffix ? 1 : -1
}
