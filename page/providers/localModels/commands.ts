import { tyvAddresses } from './addresses'

export const serveCommand = 'tyv serve'
export const installCommand = () => `curl -fsSL ${tyvAddresses().installScript} | sudo sh`
export const tyvPullCommand = (name: string) => `tyv pull ${quoteForShell(name)}`

/** The names come from the network: whatever a shell could act on stands in quotes. */
const quoteForShell = (text: string) =>
  /^[\w./:@+-]+$/.test(text) ? text : `'${text.replaceAll("'", "'\\''")}'`
