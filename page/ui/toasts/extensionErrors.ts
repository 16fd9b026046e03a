export type ExtensionErrorKind = 'auth' | 'timeout' | 'server' | 'unreachable' | 'missing'

interface ExtensionErrorClass {
  kind?: ExtensionErrorKind
  status?: number
  host?: string
}

/** Patterns of error texts. The first one that matches determines the kind of the error. */
const errorPatterns: [kind: ExtensionErrorKind, words: RegExp, status?: number][] = [
  ['auth', /HTTP 401|unauthorized|invalid_token|未携带身份/i, 401],
  ['auth', /HTTP 403|forbidden/i, 403],
  ['timeout', /timeout|timed out/i],
  ['server', /HTTP 5\d\d/i],
  [
    'unreachable',
    /error sending request|connection refused|econnrefused|no route to host|network is unreachable|dns resolve failed/i,
  ],
  ['missing', /no such file or directory|enoent|failed to spawn|cannot find module/i],
]

function findHost(text: string) {
  const address = text.match(/https?:\/\/([^\s/)"']+)/i)?.[1]
  return address ?? text.match(/\b\d{1,3}(?:\.\d{1,3}){3}(?::\d+)?\b/)?.[0]
}

/** Finds the kind of error, HTTP status and host in the error text of a failed extension start. */
export function classifyExtensionError(text: string): ExtensionErrorClass {
  const host = findHost(text)
  const found = errorPatterns.find(([, words]) => words.test(text))
  if (!found) return { host }
  const [kind, , defaultStatus] = found
  if (defaultStatus === 403) return { kind, status: 403, host }
  if (kind !== 'auth' && kind !== 'server') return { kind, host }
  const status = text.match(/HTTP (\d{3})/i)?.[1]
  return { kind, status: status ? Number(status) : defaultStatus, host }
}
