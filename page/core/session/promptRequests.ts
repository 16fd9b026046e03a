import type { PromptResponse, StopReason } from '@agentclientprotocol/sdk/unstable'
import type { SteerContent } from '../../../protocol/records/sessions'
import { getAcpClient } from '../acp/connection'
import type { ChatMessage } from '../chat/chatMessage'

/** The parts of a message that the agent gets: texts and images. */
export function toPromptContent({ content }: ChatMessage): SteerContent[] {
  const prompt: SteerContent[] = []
  for (const item of content) {
    if (item.type === 'text' && item.text.trim()) prompt.push({ type: 'text', text: item.text })
    if (item.type === 'image') prompt.push(item)
  }
  return prompt
}

/**
 * Sends a prompt and resolves at the end of the turn with its stop reason. `isWanted` is checked
 * right before sending. If it returns false, nothing is sent and the result is undefined.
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

/** Sends a message into the running turn. The result contains its id in the backend. */
export async function steerSession(sessionId: string, message: ChatMessage, expectedRunId: string) {
  const { qem } = await getAcpClient()
  const prompt = toPromptContent(message)
  return qem.sessionSteer_unstable({ sessionId, expectedRunId, prompt })
}
