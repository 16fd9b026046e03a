/** Display name of an MCP app: "my_cool-app" becomes "My Cool App". */
export const titleCaseWords = (text: string): string =>
  text
    .split(/[-_\s]+/)
    .filter(Boolean)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ')
