import type { MarkdownIt, StateInline } from 'markdown-it'

const betweenDigits = /(?<=\d)(?:\*+|~+)(?=\d)/y
const betweenLetters = /(?<=[\p{L}\d])(?:\*+|~+)(?=[\p{L}\d])/uy

/**
 * Keeps signs that belong to a figure, as in "3*4*5" or "138****0001". In what people type they also
 * stand between letters, as in "A*12"; agents put the marks of bold Chinese words there.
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

export function signRule(parser: MarkdownIt) {
  parser.inline.ruler.before('strikethrough', 'plain_sign', plainSign)
}
