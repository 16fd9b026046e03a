import { type AuthInfo, app, type Session } from 'electron'
import type { Environment } from '../backend/childEnvironment'
import type { Logger } from '../log'
import { decodePart } from '../webAddress'

interface Login {
  username: string
  password: string
}

interface ProxySettings {
  proxyRules: string
  proxyBypassRules: string
  login?: Login
}

/** Maps proxy schemes of other programs to those that browsing sessions know. */
const schemes: Record<string, string> = { 'socks5h:': 'socks5:', 'socks4a:': 'socks4:' }

let login: Login | undefined

/** Reads the usual proxy variables, such as HTTPS_PROXY. */
export function readProxy(env: Environment): ProxySettings | undefined {
  const address = env.HTTPS_PROXY || env.https_proxy || env.HTTP_PROXY || env.http_proxy
  if (!address) return undefined
  const proxyBypassRules = withSubdomains(env.NO_PROXY || env.no_proxy || '')
  const fullAddress = address.includes('://') ? address : `http://${address}`
  if (!URL.canParse(fullAddress)) return { proxyRules: address, proxyBypassRules }
  // Sessions ignore a proxy address that has more than scheme, host and port.
  const { protocol, host, username, password } = new URL(fullAddress)
  return {
    proxyRules: `${schemes[protocol] ?? protocol}//${host}`,
    proxyBypassRules,
    login: username
      ? { username: decodePart(username), password: decodePart(password) }
      : undefined,
  }
}

/** In NO_PROXY `corp.example` includes its subdomains; browsing sessions need them listed. */
function withSubdomains(hosts: string): string {
  const isName = (host: string) => /^[a-z0-9]/i.test(host) && /[a-z]/i.test(host)
  return hosts
    .split(/[\s,;]+/)
    .filter(Boolean)
    .flatMap((host) => (isName(host) ? [host, `.${host}`] : host))
    .join(',')
}

/** Browsing sessions ignore the proxy variables that the user's other programs follow. */
export async function configureProxyFromEnv(
  sessions: Pick<Session, 'setProxy'>[],
  env: Environment,
  logger: Logger,
): Promise<void> {
  const settings = readProxy(env)
  if (!settings) return
  logger.info('[Main] Configuring proxy')
  const { proxyRules, proxyBypassRules } = settings
  login = settings.login
  app.on('login', (event, _contents, { firstAuthAttempt }, server, answer) => {
    const known = proxyLogin(server, firstAuthAttempt)
    if (!known) return
    event.preventDefault()
    answer(known.username, known.password)
  })
  await Promise.all(sessions.map((session) => session.setProxy({ proxyRules, proxyBypassRules })))
  logger.info('[Main] Proxy configured successfully')
}

/** Credentials for the proxy, sent only once: a proxy that rejects them asks again. */
export const proxyLogin = (
  { isProxy }: Pick<AuthInfo, 'isProxy'>,
  isFirstAttempt: boolean,
): Login | undefined => (isProxy && isFirstAttempt ? login : undefined)
