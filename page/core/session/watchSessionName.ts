/** Name of the agent that watches the user's affairs on the Aqo platform. */
export const watchTitle = 'QEM-VORRA'

/** Prefixes of its sessions' names, including those of earlier versions. */
const prefixes = [watchTitle, 'QEM 值守', 'AQO 值守']

export const isWatchSessionName = (name: string): boolean =>
  prefixes.some((prefix) => name.trim().startsWith(prefix))
