import type { Stretch } from './blocks'
import type { Lines } from './Lines'

export const lineOf = (stretch: Stretch | undefined) => stretch?.[0]?.map?.[0] ?? 0

/** Blocks that a blank line ends. Others go on below it when the next line is indented. */
const endAtBlankLine = new Set([
  'paragraph_open',
  'table_open',
  'blockquote_open',
  'reference_definition',
])

function isOpenCode([fence]: Stretch): boolean {
  if (fence?.type !== 'fence' || !fence.map) return false
  // The parser counts the closing marks, but gives only the lines between.
  return fence.map[1] - fence.map[0] < fence.content.split('\n').length + 1
}

/** Blocks that end with a line of their own. */
function endsByItself(stretch: Stretch): boolean {
  switch (stretch[0]?.type) {
    case 'heading_open':
      // The next line may make the head of a table of it.
      return !stretch[1]?.content.includes('|')
    case 'hr':
      return true
    case 'fence':
      return !isOpenCode(stretch)
    case 'math_block':
      return !stretch[0].meta?.isOpen
    default:
      return false
  }
}

/** After `$$x` the lines down to the next blank one may turn out to be a formula. */
function isInFormula(line: number, lines: Lines): boolean {
  let from = line
  while (from > 0 && !lines.isBlank(from - 1)) from--
  return /^\s*\$\$/m.test(lines.slice(from, line))
}

/** Counts the blocks of some lines that are finished, whatever lines follow. */
export function countFinished(stretches: readonly Stretch[], lines: Lines): number {
  const isFinished = (stretch: Stretch, index: number) => {
    const next = stretches[index + 1]
    const end = next ? lineOf(next) : lines.count
    const type = stretch[0]?.type ?? ''
    const isAboveBlankLine = lines.isBlank(end - 1)
    const hasEnded =
      next !== undefined || endsByItself(stretch) || (isAboveBlankLine && endAtBlankLine.has(type))
    if (!hasEnded || isAboveBlankLine) return hasEnded
    // The title of a link may stand on the next line.
    return type === 'math_block' || (type !== 'reference_definition' && !isInFormula(end, lines))
  }
  return stretches.findLastIndex(isFinished) + 1
}
