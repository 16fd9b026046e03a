import type { ChatMessage } from '../../../core/chat/chatMessage'
import { hasMeaningfulText } from '../content/meaningfulText'

const holds = ({ content }: ChatMessage, wanted: ChatMessage['content'][number]['type']) =>
  content.some(({ type }) => type === wanted)

/**
 * Finds successive tool calls without text between them. Returns the message indices of each chain.
 */
export function findToolCallChains(messages: readonly ChatMessage[]): number[][] {
  const chains: number[][] = []
  let run: number[] = []
  const endRun = () => {
    if (run.length > 1) chains.push(run)
    run = []
  }
  for (const [index, message] of messages.entries()) {
    const callsTools = holds(message, 'toolRequest')
    if (!callsTools && holds(message, 'toolResponse')) continue
    if (!callsTools || hasMeaningfulText(message)) endRun()
    if (callsTools) run.push(index)
  }
  endRun()
  return chains
}

/** Returns the indices of the messages without a time: only the last call of a chain shows it. */
export const findCallsWithoutTime = (chains: readonly number[][]): ReadonlySet<number> =>
  new Set(chains.flatMap((chain) => chain.slice(0, -1)))
