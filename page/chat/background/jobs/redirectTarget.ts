const target = String.raw`("[^"]*"|'[^']*'|[^\s;|&]+)`
/** Not the second half of `>>`, nor the redirection of errors only. */
const redirection = new RegExp(String.raw`(?<![\d&>])>>?\s*${target}`, 'g')
const tee = new RegExp(
  String.raw`(?:^|[|;&(])\s*(?:sudo\s+)?tee(?:\s+--?[a-z][\w-]*)*\s+(?!-)${target}`,
  'gi',
)

const isAbsolute = (path: string) => /^(\/|~\/|[a-z]:[\\/]|\\\\)/i.test(path)

/** The file that a command writes its output to; empty when there is none, or nobody knows where. */
export function parseRedirectTarget(command: string): string {
  const found = [...command.matchAll(redirection), ...command.matchAll(tee)]
    .map((match) => ({
      path: (match[1] ?? '').replace(/^(["'])(.*)\1$/, '$2'),
      end: match.index + match[0].length,
    }))
    .filter(({ path }) => path !== '/dev/null')
    .sort((one, other) => one.end - other.end)
  const path = found.at(-1)?.path ?? ''
  return isAbsolute(path) ? path : ''
}
