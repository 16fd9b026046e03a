import MarkdownIt, { type Token } from 'markdown-it'
import { mathRules } from './mathRules'
import { nestingRule } from './nestingRule'
import { noteRule } from './noteRule'
import { signRule } from './signRule'

export type { Token }

interface Reference {
  href: string
  title: string
}
export type References = Record<string, Reference>

/** What the text inside of lines is to be read with. */
export interface InlineContext {
  references: References
  /** A person has typed the text. */
  isTyped: boolean
}

const parser = new MarkdownIt({
  // Tags become tokens of their own, which are drawn as the text that they are.
  html: true,
  linkify: true,
})
  .use(mathRules)
  .use(noteRule)
  .use(nestingRule)
  .use(signRule)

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

export function parseInline(text: string, context: InlineContext): Token[] {
  return parser.parseInline(text, { ...context })[0]?.children ?? []
}
