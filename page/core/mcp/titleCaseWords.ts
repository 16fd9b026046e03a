/** How an app or an extension is called on screen. */
export const titleCaseWords = (text: string): string =>
  text
    .split(/[-_\s]+/)
    .filter(Boolean)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ')
