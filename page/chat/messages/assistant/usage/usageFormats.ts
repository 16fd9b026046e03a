export const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value)

const withoutZero = (value: number) => value.toFixed(1).replace(/\.0$/, '')

/** Formats like 999, 1.2k, 12k and 1.5M. */
export function formatTokenCount(count: number): string {
  if (count < 1000) return String(Math.round(count))
  const [scaled, unit] = count < 1_000_000 ? [count / 1000, 'k'] : [count / 1_000_000, 'M']
  return (scaled < 10 ? withoutZero(scaled) : Math.round(scaled)) + unit
}

/** Formats like 850ms, 1.2s and 2m 5s. */
export function formatDuration(milliseconds: number): string {
  if (milliseconds < 1000) return `${Math.round(milliseconds)}ms`
  if (milliseconds < 60_000) return `${withoutZero(milliseconds / 1000)}s`
  const seconds = Math.round(milliseconds / 1000)
  return `${Math.floor(seconds / 60)}m ${seconds % 60}s`
}

/** Formats with three significant digits, like 8.50, 45.7 and 123. */
export function formatTokenRate(rate: number): string {
  if (rate >= 100) return rate.toFixed(0)
  return rate.toFixed(rate >= 10 ? 1 : 2)
}

export function computeTokensPerSecond(
  outputTokens: number | null | undefined,
  elapsedMs: number | null | undefined,
): number | undefined {
  if (!isFiniteNumber(outputTokens) || !isFiniteNumber(elapsedMs)) return undefined
  return outputTokens > 0 && elapsedMs > 0 ? outputTokens / (elapsedMs / 1000) : undefined
}
