/** The file that a recipe is offered to be saved as. */
export function exportFileName(title: string): string {
  const name = title
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
  return `${name || 'recipe'}.yaml`
}
