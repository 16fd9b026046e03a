/** How long toasts stay, in milliseconds. */
export const toastTimes = { success: 3000, extensionsLoaded: 5000 }

const shortestErrorMs = 5000
const readingMsPerByte = 1000 / 15

/**
 * How long an error stays: long enough to read it slowly. Counts bytes, because a Chinese character,
 * which has three, says more than a letter.
 */
export const readingTime = (...texts: (string | undefined)[]): number => {
  const { length } = new TextEncoder().encode(texts.join(''))
  return Math.max(shortestErrorMs, Math.round(length * readingMsPerByte))
}
