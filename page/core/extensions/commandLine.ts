// Program and arguments as one line of text, quoted by the rules of the user's platform.

export const isWindowsPlatform = (): boolean => hostBridge.platform === 'win32'

/** Parts of words, in order; undefined ends a word. */
type Pieces = Generator<string | undefined>

const posixPiece = /(\s+)|'([^']*)(?:'|$)|"((?:\\.|[^"\\]|\\$)*)(?:"|$)|\\(.)|([^\s"'\\]+|\\$)/gs

function* posixPieces(text: string): Pieces {
  for (const [, gap, literal, quoted, escaped, plain] of text.matchAll(posixPiece)) {
    yield gap ? undefined : (literal ?? quoted?.replace(/\\(["\\$])/g, '$1') ?? escaped ?? plain)
  }
}

function* windowsPieces(text: string): Pieces {
  let quoting = false
  for (const [piece, backslashes, gap] of text.matchAll(/(\\*)"|(\s+)|\\+|[^\s"\\]+/g)) {
    if (backslashes !== undefined) {
      const isLiteral = backslashes.length % 2 === 1
      if (!isLiteral) quoting = !quoting
      yield '\\'.repeat(backslashes.length / 2) + (isLiteral ? '"' : '')
    } else {
      yield gap && !quoting ? undefined : piece
    }
  }
}

/** With an unclosed quote, the rest of the line belongs to the last word. */
export function splitCommandLine(text: string, windows: boolean): string[] {
  const words: string[] = []
  let word: string | undefined
  for (const piece of windows ? windowsPieces(text) : posixPieces(text)) {
    if (piece !== undefined) {
      word = (word ?? '') + piece
    } else if (word !== undefined) {
      words.push(word)
      word = undefined
    }
  }
  return word === undefined ? words : [...words, word]
}

const quotePosixArg = (arg: string): string =>
  /^[\w@%+=:,./-]+$/.test(arg) ? arg : `'${arg.replaceAll("'", `'"'"'`)}'`

/** On Windows, backslashes are escapes only in front of a quote. */
const quoteWindowsArg = (arg: string): string =>
  /^[^\s"]+$/.test(arg) ? arg : `"${arg.replace(/(\\*)"/g, '$1$1\\"').replace(/\\+$/, '$&$&')}"`

export function parseCommandLine(text: string): { cmd: string; args: string[] } {
  const [cmd = '', ...args] = splitCommandLine(text, isWindowsPlatform())
  return { cmd, args }
}

export const joinCommandLine = (cmd: string, args: readonly string[] = []): string =>
  [cmd, ...args].map(isWindowsPlatform() ? quoteWindowsArg : quotePosixArg).join(' ')
