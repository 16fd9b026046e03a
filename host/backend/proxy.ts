import type { Session } from 'electron'
import type { Logger } from '../log'
import type { Environment } from './childEnvironment'

/** Browsing sessions don't read the proxy variables that the user's other programs obey. */
export async function configureProxyFromEnv(
  sessions: Pick<Session, 'setProxy'>[],
  env: Environment,
  logger: Logger,
): Promise<void> {
  const proxyRules = env.HTTPS_PROXY || env.https_proxy || env.HTTP_PROXY || env.http_proxy
  if (!proxyRules) return
  logger.info('[Main] Configuring proxy')
  const proxyBypassRules = env.NO_PROXY || env.no_proxy || ''
  await Promise.all(sessions.map((session) => session.setProxy({ proxyRules, proxyBypassRules })))
  logger.info('[Main] Proxy configured successfully')
}
