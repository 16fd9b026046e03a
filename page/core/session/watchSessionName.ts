/** The agent that keeps watch over the user's affairs on the Aqo platform. */
export const watchTitle = 'QEM-VORRA'

/** So its sessions are called, also those of earlier versions. */
const beginnings = [watchTitle, 'QEM 值守', 'AQO 值守']

export const isWatchSessionName = (name: string): boolean =>
  beginnings.some((beginning) => name.trim().startsWith(beginning))
