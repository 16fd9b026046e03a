import { element, type Node } from '../elements/tree'
import { buildTypedLine } from './buildTypedLine'
import {
  type Construct,
  createCodeFinder,
  findFormula,
  findTable,
  isBlank,
  type Lines,
} from './typedBlocks'

/** Maximum number of quotes inside each other. Deeper ones are shown with their signs. */
const deepestQuote = 5

function findQuote(lines: Lines, start: number, depth: number): Construct | undefined {
  if (depth === deepestQuote || !/^> .*\S/.test(lines[start] ?? '')) return undefined
  let end = start
  while (/^>(?: |$)/.test(lines[end] ?? '')) end++
  const quoted = lines.slice(start, end).map((line) => line.slice(2))
  return { node: element('blockquote', {}, buildTypedTree(quoted.join('\n'), depth + 1)), end }
}

const listMark = /^ *(?:[-*+•]|(\d{1,4})[.)]) +(?=\S)/

/** In a list, a long line continues below its text and not below its mark. */
function drawLine(line: string): Node[] {
  const [mark, number = ''] = listMark.exec(line) ?? []
  if (!mark) return buildTypedLine(line)
  const style = { '--digits': number.length, '--signs': mark.length - number.length }
  const drawnMark = element('span', { className: 'list-mark' }, [mark])
  const text = buildTypedLine(line.slice(mark.length))
  return [element('span', { className: 'list-line', style }, [drawnMark, ...text])]
}

const joinLines = (lines: readonly Node[][]): Node[] =>
  lines.flatMap((line) => [element('br'), ...line]).slice(1)

/** Longer paragraphs are drawn in pages of as many lines. */
const linesPerPage = 200

/** While a page is off screen, the browser skips it and reserves the estimated size. */
function drawPage(lines: Lines): Node {
  const width = Math.max(...lines.map((line) => line.length))
  const style = { containIntrinsicSize: `auto ${width}ch auto ${lines.length}lh` }
  return element('span', { className: 'line-page', style }, joinLines(lines.map(drawLine)))
}

function drawParagraph(lines: Lines): Node {
  const pages: Lines[] = []
  for (let at = 0; at < lines.length; at += linesPerPage)
    pages.push(lines.slice(at, at + linesPerPage))
  const parts = joinLines(
    pages.length > 1 ? pages.map((page) => [drawPage(page)]) : lines.map(drawLine),
  )
  // Not in the style sheet, so that copies of the message keep the blanks too.
  return element('p', { style: { whiteSpace: 'pre-wrap' } }, parts)
}

/**
 * Builds elements from a text that a person typed. Code, formulas, tables, quotes, links and marked
 * words look as in Markdown. All other signs and blanks stay as they are, since they may belong to
 * pasted code, logs or settings.
 */
export function buildTypedTree(text: string, depth = 0): Node[] {
  const lines = text.split('\n')
  const findCode = createCodeFinder(lines)
  const nodes: Node[] = []
  let paragraph: string[] = []
  const endParagraph = () => {
    if (paragraph.length > 0) nodes.push(drawParagraph(paragraph))
    paragraph = []
  }
  for (let at = 0; at < lines.length; ) {
    const found =
      findCode(at) ?? findFormula(lines, at) ?? findTable(lines, at) ?? findQuote(lines, at, depth)
    const line = lines[at] ?? ''
    if (found) {
      endParagraph()
      nodes.push(found.node)
      at = found.end
      continue
    }
    // Only the first of several blank lines is the gap between two paragraphs.
    if (isBlank(line) && !isBlank(lines[at - 1])) endParagraph()
    else paragraph.push(line)
    at++
  }
  endParagraph()
  return nodes
}
