const megabyte = 2 ** 20

/** Empty for an unknown size. */
export function formatFileSize(bytes: number): string {
  if (!(bytes > 0)) return ''
  if (bytes >= megabyte) return `${(bytes / megabyte).toFixed(1)} MB`
  return `${Math.max(1, Math.round(bytes / 1024))} KB`
}
