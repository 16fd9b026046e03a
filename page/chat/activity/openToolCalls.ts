import {
  type ChatMessage,
  getToolRequests,
  getToolResponses,
  type ToolRequest,
} from '../../core/chat/chatMessage'
import { beginsTurn } from '../../core/chat/messageRoles'

/** Returns the tool calls of the latest turn that have no result yet, newest first. */
export function findOpenToolCalls(messages: readonly ChatMessage[]): ToolRequest[] {
  const answered = new Set<string>()
  const open: ToolRequest[] = []
  for (let index = messages.length - 1; index >= 0; index -= 1) {
    const message = messages[index]
    if (!message || beginsTurn(message)) break
    for (const { id } of getToolResponses(message)) answered.add(id)
    open.push(
      ...getToolRequests(message)
        .filter(({ id }) => !answered.has(id))
        .reverse(),
    )
  }
  return open
}
