import type { MarkdownIt, StateBlock } from 'markdown-it'

/**
 * Maximum nesting level, equal to twelve nested lists. Deeper ones would have no room on screen.
 */
const deepestLevel = 24

/** Turns blocks nested too deeply into plain text. The parser would drop them. */
function deepText(state: StateBlock, startLine: number, endLine: number, silent: boolean) {
  if (silent || state.level < deepestLevel) return false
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
