import type { MarkdownIt, StateBlock, StateInline } from 'markdown-it'

/** Matches the beginning of a line that may begin a formula. */
export const formulaStart = /^\s*(?:\$\$|\\\[)/m

/**
 * Parses a formula on lines of its own, from `$$` to a `$$` at the end of a line, or from `\[` to
 * `\]`. Only a formula whose first line is bare may contain blank lines.
 */
function mathBlock(state: StateBlock, startLine: number, endLine: number, silent: boolean) {
  const indentOf = (line: number) => (state.sCount[line] ?? 0) - state.blkIndent
  function textOf(line: number) {
    const start = (state.bMarks[line] ?? 0) + (state.tShift[line] ?? 0)
    // Chinese paragraphs may begin with wide blanks, which the parser leaves in the text.
    return state.src.slice(start, state.eMarks[line]).trimStart()
  }

  const first = textOf(startLine)
  if (!formulaStart.test(first) || indentOf(startLine) >= 4) return false
  const opensAlone = first.trim().length === 2
  const closing = first.startsWith('$$') ? '$$' : '\\]'

  let line = startLine
  let text = first.slice(2)
  let isClosed = false
  while (true) {
    const mark = text.indexOf(closing)
    isClosed = mark >= 0 && text.slice(mark + 2).trim() === ''
    line++
    if (isClosed || line >= endLine) break
    if (mark >= 0 && !opensAlone) return false
    if (state.isEmpty(line) ? !opensAlone : indentOf(line) < 0) break
    text = textOf(line)
  }
  if (!isClosed && !opensAlone) return false
  if (silent) return true

  const source = state.getLines(startLine, line, state.blkIndent, false).trim().slice(2)
  const token = state.push('math_block', '', 0)
  token.map = [startLine, line]
  token.content = (isClosed ? source.slice(0, -2) : source).trim()
  token.meta = { isOpen: !isClosed }
  state.line = line
  return true
}

function mathInline(state: StateInline, silent: boolean) {
  if (!state.src.startsWith('$$', state.pos)) return false
  const start = state.pos + 2
  const end = state.src.indexOf('$$', start)
  if (end < 0 || end + 2 > state.posMax) return false
  const content = state.src.slice(start, end).trim()
  if (!content) return false
  if (!silent) state.push('math_inline', '', 0).content = content
  state.pos = end + 2
  return true
}

/** Maximum length of a formula between `\(` and `\)`. Limits the search for its end. */
const longestBracketed = 2000

function bracketedFormula(state: StateInline, silent: boolean) {
  if (!state.src.startsWith('\\(', state.pos)) return false
  const source = state.src.slice(
    state.pos + 2,
    Math.min(state.posMax, state.pos + longestBracketed),
  )
  const length = source.indexOf('\\)')
  const content = source.slice(0, length).trim()
  if (length < 0 || !content) return false
  if (!silent) state.push('math_inline', '', 0).content = content
  state.pos += length + 4
  return true
}

/**
 * Rules for TeX between double dollar signs and between brackets with backslashes. Single dollar
 * signs are text, as in "$5 and $10".
 */
export function mathRules(parser: MarkdownIt) {
  const alt = ['paragraph', 'reference', 'blockquote', 'list']
  parser.block.ruler.before('table', 'math_block', mathBlock, { alt })
  parser.inline.ruler.before('escape', 'bracketed_formula', bracketedFormula)
  parser.inline.ruler.after('escape', 'math_inline', mathInline)
}
