/** Suggested file name for an exported recipe. */
export function exportFileName(title: string): string {
  const name = title
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
  return `${name || 'recipe'}.yaml`
}
