const gibibyte = 2 ** 30

export function isLowDiskSpace(free: number, total: number): boolean {
  if (!Number.isFinite(free) || free < 0) return false
  return free <= gibibyte || (Number.isFinite(total) && total > 0 && free / total <= 0.02)
}

const units = ['B', 'KB', 'MB', 'GB', 'TB']

export function formatBytes(bytes: number): string {
  if (!Number.isFinite(bytes) || bytes < 0) return '0 B'
  const power = bytes < 1 ? 0 : Math.floor(Math.log2(bytes) / 10)
  const step = Math.min(power, units.length - 1)
  const value = bytes / 1024 ** step
  return `${value.toFixed(step === 0 || value >= 100 ? 0 : 1)} ${units[step]}`
}
