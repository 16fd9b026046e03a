import type { TokenGroup } from './blocks'
import type { Lines } from './lines'
import { formulaStart } from './mathRules'

export const lineOf = (group: TokenGroup | undefined) => group?.[0]?.map?.[0] ?? 0

/** Blocks that end at a blank line. Other blocks can continue after it with an indented line. */
const endAtBlankLine = new Set([
  'paragraph_open',
  'table_open',
  'blockquote_open',
  'reference_definition',
])

function isOpenCode([fence]: TokenGroup): boolean {
  if (fence?.type !== 'fence' || !fence.map) return false
  // `map` includes the line of the closing fence, `content` doesn't.
  return fence.map[1] - fence.map[0] < fence.content.split('\n').length + 1
}

/** Whether the block has ended without needing a blank line or another block after it. */
function endsByItself(group: TokenGroup): boolean {
  switch (group[0]?.type) {
    case 'heading_open':
      // With a "|" the heading may still turn out to be the head of a table.
      return !group[1]?.content.includes('|')
    case 'hr':
      return true
    case 'fence':
      return !isOpenCode(group)
    case 'math_block':
      return !group[0].meta?.isOpen
    default:
      return false
  }
}

/** Whether a `$$x` or `\[x` since the last blank line may still make the line part of a formula. */
function isInFormula(line: number, lines: Lines): boolean {
  let from = line
  while (from > 0 && !lines.isBlank(from - 1)) from--
  return formulaStart.test(lines.slice(from, line))
}

/** Counts the blocks that later lines can't change any more. */
export function countFinished(groups: readonly TokenGroup[], lines: Lines): number {
  const isFinished = (group: TokenGroup, index: number) => {
    const next = groups[index + 1]
    const end = next ? lineOf(next) : lines.count
    const type = group[0]?.type ?? ''
    const isAboveBlankLine = lines.isBlank(end - 1)
    const hasEnded =
      next !== undefined || endsByItself(group) || (isAboveBlankLine && endAtBlankLine.has(type))
    if (!hasEnded || isAboveBlankLine) return hasEnded
    // The title of a link definition may follow on the next line.
    return type === 'math_block' || (type !== 'reference_definition' && !isInFormula(end, lines))
  }
  return groups.findLastIndex(isFinished) + 1
}
