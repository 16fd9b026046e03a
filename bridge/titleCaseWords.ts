/** How an MCP app is called on screen and in its window's title: "my_cool-app" as "My Cool App". */
export const titleCaseWords = (text: string): string =>
  text
    .split(/[-_\s]+/)
    .filter(Boolean)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ')

/** Says first that it is an app's window: apps choose their own names, and could choose "Qem". */
export const appWindowTitle = (name: string): string => `App: ${titleCaseWords(name)}`
