import { maskDecisionComments, removeDecisionComments } from '../../../core/chat/decisionComments'
import { type FenceState, fenceRawHtmlLines } from './fenceRawHtmlLines'

const prepare = (text: string, fences: FenceState) =>
  fenceRawHtmlLines(removeDecisionComments(text).replace(/\r\n?/g, '\n'), fences)

/** Makes the Markdown to parse of a message that grows. Each line is prepared once. */
export class SourceText {
  private taken = 0
  private readonly fences: FenceState = {}

  /** The lines that became final since the last call, and what follows them for now. */
  read(content: string): { settled: string; loose: string } {
    const fresh = content.slice(this.taken)
    const end = maskDecisionComments(fresh).lastIndexOf('\n') + 1
    this.taken += end
    const settled = prepare(fresh.slice(0, end), this.fences)
    return { settled, loose: prepare(fresh.slice(end), { ...this.fences }) }
  }
}
