export const capitalize = (word: string) => word.charAt(0).toUpperCase() + word.slice(1)

const units = [
  { size: 1024 ** 3, name: 'GB', decimals: 1 },
  { size: 1024 ** 2, name: 'MB', decimals: 0 },
  { size: 1024, name: 'KB', decimals: 0 },
]

export function formatSize(bytes: number): string {
  const unit = units.find(({ size }) => bytes >= size)
  return unit ? `${(bytes / unit.size).toFixed(unit.decimals)}${unit.name}` : `${bytes}B`
}
