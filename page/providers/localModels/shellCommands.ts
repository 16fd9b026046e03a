import { tyvAddresses } from './addresses'

export const serveCommand = 'tyv serve'
export const installCommand = () => `curl -fsSL ${tyvAddresses().installScript} | sudo sh`
export const tyvPullCommand = (name: string) => `tyv pull ${quoteForShell(name)}`

/**
 * Quotes names with special characters, as they come from the network and users paste the command
 * into a shell.
 */
const quoteForShell = (text: string) =>
  /^[\w./:@+-]+$/.test(text) ? text : `'${text.replaceAll("'", "'\\''")}'`
