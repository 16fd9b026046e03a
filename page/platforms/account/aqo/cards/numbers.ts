const chinese = new Intl.NumberFormat('zh-CN')

export const grouped = (value: number | null | undefined): string =>
  Number.isFinite(value) ? chinese.format(value ?? 0) : '—'

/** Formats a large number in 万 (10,000) or 亿 (100 million). */
export function compact(value: number): string {
  if (!(Number.isFinite(value) && value > 0)) return '0'
  if (value >= 1e8) return `${(value / 1e8).toFixed(2)} 亿`
  return value >= 1e4 ? `${(value / 1e4).toFixed(1)} 万` : grouped(value)
}
