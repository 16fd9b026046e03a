import type { Environment } from './childEnvironment'

const proxies = ['HTTP_PROXY', 'HTTPS_PROXY', 'ALL_PROXY']
const certificates = ['NODE_EXTRA_CA_CERTS', 'SSL_CERT_FILE', 'SSL_CERT_DIR']

/** Finds the names under which a variable is set: programs read `HTTP_PROXY` and `http_proxy`. */
const spellings = (env: Environment, name: string): string[] =>
  Object.keys(env).filter((key) => key.toUpperCase() === name && env[key])

/**
 * Lets programs reach the network from behind a company's proxy, which is often named only in the
 * start-up files of the user's shell. Other variables of the shell are left out: an old API key
 * there could take precedence over the one stored in the application.
 */
export function addNetworkVariables(
  env: Environment,
  terminal: Environment,
  platform: NodeJS.Platform,
): void {
  for (const name of [...proxies, 'NO_PROXY', ...certificates]) {
    if (spellings(env, name).length > 0) continue
    for (const spelling of spellings(terminal, name)) env[spelling] = terminal[spelling]
  }
  if (proxies.some((name) => spellings(env, name).length > 0)) reachThisComputer(env)

  // Companies that inspect connections sign them with a certificate that only the system knows.
  env.UV_SYSTEM_CERTS ||= 'true'
  // On macOS each start of Node would take seconds, to check every certificate of the keychain.
  if (platform !== 'darwin') env.NODE_USE_SYSTEM_CA ||= '1'
}

/** Models that run on this computer can't be reached through a proxy. */
function reachThisComputer(env: Environment): void {
  const names = spellings(env, 'NO_PROXY')
  for (const name of names.length > 0 ? names : ['NO_PROXY']) {
    const hosts = (env[name] ?? '').split(',').filter(Boolean)
    if (hosts.includes('*')) continue
    env[name] = [...new Set([...hosts, 'localhost', '127.0.0.1'])].join(',')
  }
}
