import type { MarkdownIt, StateInline } from 'markdown-it'

const betweenDigits = /(?<=\d)(?:\*+|~+)(?=\d)/y
const betweenLetters = /(?<=[\p{L}\d])(?:\*+|~+)(?=[\p{L}\d])/uy

/**
 * Keeps "*" and "~" as text between digits, as in "3*4*5". In text typed by people also between
 * letters, as in "A*12"; there agents use them for emphasis within Chinese sentences.
 */
function plainSign(state: StateInline, silent: boolean) {
  const signs = state.env.isTyped ? betweenLetters : betweenDigits
  signs.lastIndex = state.pos
  const [found] = signs.exec(state.src) ?? []
  if (!found) return false
  if (!silent) state.pending += found
  state.pos += found.length
  return true
}

export function starAndTildeRule(parser: MarkdownIt) {
  parser.inline.ruler.before('strikethrough', 'plain_sign', plainSign)
}
