import type { MarkdownIt, StateBlock } from 'markdown-it'

/** A dozen lists, each inside the other: what stands deeper would have no room left beside them. */
const deepest = 24

/** Takes what is nested deeper than that for plain text. The parser itself would drop it. */
function deepText(state: StateBlock, startLine: number, endLine: number, silent: boolean) {
  if (silent || state.level < deepest) return false
  let line = startLine + 1
  while (line < endLine && !state.isEmpty(line) && (state.sCount[line] ?? 0) >= state.blkIndent)
    line++
  state.line = line

  const open = state.push('paragraph_open', 'p', 1)
  const text = state.push('inline', '', 0)
  text.content = state.getLines(startLine, line, state.blkIndent, false).trim()
  text.children = []
  open.map = text.map = [startLine, line]
  state.push('paragraph_close', 'p', -1)
  return true
}

export function nestingRule(parser: MarkdownIt) {
  parser.block.ruler.before('blockquote', 'deep_text', deepText)
}
