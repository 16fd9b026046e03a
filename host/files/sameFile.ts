import type { BigIntStats } from 'node:fs'

/** Whether both stats describe the same file or folder, whatever its path. */
export const isSameFile = (one: BigIntStats, other: BigIntStats): boolean =>
  one.dev === other.dev && one.ino === other.ino
