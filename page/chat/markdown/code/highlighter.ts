import type { Tokenizer } from 'ace-code/src/tokenizer'
import { type Pages, withMore } from '../../../core/pagedList'

const longCodeLength = 10_000

/** Whether the line looks like data rather than code. Some grammars take minutes for such lines. */
const isUnwieldy = (line: string) => line.length > 1000 || /\w{100}/.test(line)

/** A piece of code. `colour` is the suffix of its CSS class, as in `code-string`. */
export interface CodePiece {
  text: string
  colour?: string
}
export type CodeLine = readonly CodePiece[]

const colours: readonly (readonly [type: RegExp, colour: string])[] = [
  [/xml-pe|xml-decl|doctype|cdata/, 'declaration'],
  [/comment/, 'comment'],
  [/^(?:text|paren|punctuation|identifier|keyword\.operator|meta\.tag\.punctuation)/, ''],
  [/^string/, 'string'],
  [/^constant|boolean/, 'constant'],
  [/^(?:keyword|storage)/, 'keyword'],
  [/function/, 'function'],
  [/tag-name|entity\.name\.tag|^meta\.tag|markup\.heading/, 'tag'],
  [/attribute-name|^variable\.parameter/, 'attribute'],
  [/class|type|^variable\.language/, 'type'],
  [/^variable/, 'variable'],
]

const colourOfType = new Map<string, string | undefined>()

function colourOf(type: string): string | undefined {
  if (!colourOfType.has(type)) {
    colourOfType.set(type, colours.find(([pattern]) => pattern.test(type))?.[1] || undefined)
  }
  return colourOfType.get(type)
}

/** Copies a string, because a slice would keep the whole growing text in memory. */
const copyOf = (text: string) => ` ${text}`.slice(1)

/**
 * Incremental syntax highlighter for code that streams in. Each finished line is highlighted once,
 * since its colours depend only on the lines above.
 */
export class Highlighter {
  private finished: Pages<CodeLine> = []
  private finishedLength = 0
  /** The tokenizer's state after the finished lines. */
  private state: string | string[] = 'start'
  private isLong = false

  constructor(private readonly tokenizer?: Tokenizer) {}

  read(code: string): Pages<CodeLine> {
    if (!this.isLong && code.length > longCodeLength) {
      this.isLong = true
      console.info(`Colouring long code: ${code.length} characters`)
    }
    const fresh = copyOf(code.slice(this.finishedLength))
    const openStart = fresh.lastIndexOf('\n') + 1
    if (openStart > 0) {
      this.finishedLength += openStart
      const lines = fresh.slice(0, openStart - 1).split('\n')
      this.finished = withMore(
        this.finished,
        lines.map((line) => {
          const { pieces, state } = this.colour(line)
          this.state = state
          return pieces
        }),
      )
    }
    return withMore(this.finished, [this.colour(fresh.slice(openStart)).pieces])
  }

  private colour(line: string): { pieces: CodeLine; state: string | string[] } {
    if (!this.tokenizer || isUnwieldy(line)) return { pieces: [{ text: line }], state: this.state }
    const { tokens, state } = this.tokenizer.getLineTokens(line, this.state)
    return {
      pieces: tokens.map(({ value, type }) => ({ text: value, colour: colourOf(type) })),
      state,
    }
  }
}
