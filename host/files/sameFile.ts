import type { BigIntStats } from 'node:fs'

/** Whether two looks at a path met the very same file or folder. */
export const isSameFile = (one: BigIntStats, other: BigIntStats): boolean =>
  one.dev === other.dev && one.ino === other.ino
