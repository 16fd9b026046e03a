/** Largest skipped part in pixels that is too low to hide a line. */
export const tolerance = 10

/**
 * Returns how far a text has been read, in pixels from its beginning, now that the part from `top`
 * to `bottom` is in view. After a jump it stays the same, as what was skipped may hide something.
 */
export const readOn = (readTo: number, top: number, bottom: number): number =>
  top <= readTo + tolerance ? Math.max(readTo, bottom) : readTo
