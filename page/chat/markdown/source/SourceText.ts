import { type FenceState, fenceRawHtmlLines } from './fenceRawHtmlLines'

/** What the agent leaves for the continuation engine. One that still streams in runs to the end. */
const decisionComment = /<!--\s*qem:decision[\s\S]*?(?:-->|$)/g
/** The same, and the start of a comment that may become one. */
const maybeDecisionComment = /<!--\s*(?:qem:decision[\s\S]*?(?:-->|$)|\S*$)/g

const mask = (text: string) => '-'.repeat(text.length)

const prepare = (text: string, fences: FenceState) =>
  fenceRawHtmlLines(text.replace(decisionComment, '').replace(/\r\n?/g, '\n'), fences)

/** Makes the Markdown to parse of a message that grows. Each line is prepared once. */
export class SourceText {
  private taken = 0
  private readonly fences: FenceState = {}

  /** The lines that became final since the last call, and what follows them for now. */
  read(content: string): { settled: string; loose: string } {
    const fresh = content.slice(this.taken)
    const end = fresh.replace(maybeDecisionComment, mask).lastIndexOf('\n') + 1
    this.taken += end
    const settled = prepare(fresh.slice(0, end), this.fences)
    return { settled, loose: prepare(fresh.slice(end), { ...this.fences }) }
  }
}
