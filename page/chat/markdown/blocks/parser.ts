import MarkdownIt, { type Token } from 'markdown-it'
import { mathRules } from './mathRules'
import { nestingRule } from './nestingRule'
import { noteRule } from './noteRule'

export type { Token }

interface Reference {
  href: string
  title: string
}
export type References = Record<string, Reference>

const parser = new MarkdownIt({
  // Tags become tokens of their own, which are drawn as the text that they are.
  html: true,
  linkify: true,
})
  .use(mathRules)
  .use(noteRule)
  .use(nestingRule)

// Which addresses a link may have is decided where it is drawn.
parser.validateLink = () => true

parser.linkify.add('//', null).add('www.', {
  validate(text, position, linkify) {
    const address = linkify.re.get_http_validator()
    address.lastIndex = 0
    return (address.exec(`//${text.slice(position)}`)?.[0].length ?? 2) - 2
  },
  normalize: (match) => {
    match.url = `http://${match.raw}`
  },
})

export const normalizeLabel = parser.utils.normalizeReference

/** The blocks of a text. What stands inside their lines is still to be parsed. */
export function parseBlocks(text: string, references: References): Token[] {
  const tokens: Token[] = []
  parser.block.parse(text, parser, { references }, tokens)
  return tokens
}

export function parseInline(text: string, references: References): Token[] {
  return parser.parseInline(text, { references })[0]?.children ?? []
}
