import { maskDecisionComments, removeDecisionComments } from '../../../core/chat/decisionComments'
import { limitAccents } from '../../../core/limitAccents'
import { type FenceState, fenceRawHtmlLines } from './fenceRawHtmlLines'

const prepare = (text: string, fences: FenceState) =>
  fenceRawHtmlLines(limitAccents(removeDecisionComments(text)).replace(/\r\n?/g, '\n'), fences)

/**
 * Prepares a streamed message for the Markdown parser: removes decision comments and escapes HTML.
 * Processes each finished line once.
 */
export class SourceText {
  private consumed = 0
  private readonly fences: FenceState = {}

  /** Returns the lines finished since the last call, and the unfinished rest. */
  read(content: string): { finished: string; unfinished: string } {
    const fresh = content.slice(this.consumed)
    const end = maskDecisionComments(fresh).lastIndexOf('\n') + 1
    this.consumed += end
    const finished = prepare(fresh.slice(0, end), this.fences)
    return { finished, unfinished: prepare(fresh.slice(end), { ...this.fences }) }
  }
}
