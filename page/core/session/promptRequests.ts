import type { PromptResponse, StopReason } from '@agentclientprotocol/sdk/unstable'
import type { SteerContent } from '../../../protocol/records/sessions'
import { getAcpClient } from '../acp/connection'
import type { ChatMessage } from '../chat/messages'

/** What of a message goes to the agent. */
export function toPromptContent({ content }: ChatMessage): SteerContent[] {
  const prompt: SteerContent[] = []
  for (const item of content) {
    if (item.type === 'text' && item.text.trim()) prompt.push({ type: 'text', text: item.text })
    if (item.type === 'image') prompt.push(item)
  }
  return prompt
}

/**
 * Ends with the agent's turn, and tells how it ended. `isWanted` is asked last thing before the
 * prompt goes out; without an answer none was sent.
 */
export async function sendPrompt(
  sessionId: string,
  message: ChatMessage,
  isWanted = () => true,
): Promise<StopReason | undefined> {
  const unrolledAgentLoop = !(await hostBridge.getSetting('useLegacyAgentLoop'))
  const { connection } = await getAcpClient()
  if (!isWanted()) return undefined
  const { stopReason } = await connection.agent.request<PromptResponse>('session/prompt', {
    sessionId,
    prompt: toPromptContent(message),
    _meta: { qem: { unrolledAgentLoop } },
  })
  return stopReason
}

export async function cancelPrompt(sessionId: string): Promise<void> {
  const { connection } = await getAcpClient()
  await connection.agent.notify('session/cancel', { sessionId })
}

/** Sends a message into the running turn; answers the id that the backend gave it. */
export async function steerSession(sessionId: string, message: ChatMessage, expectedRunId: string) {
  const { qem } = await getAcpClient()
  const prompt = toPromptContent(message)
  return qem.sessionSteer_unstable({ sessionId, expectedRunId, prompt })
}
