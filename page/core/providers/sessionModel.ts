import { getAcpClient } from '../acp/connection'
import { isRecord } from '../isRecord'

/** The chosen value of one of a session's options. Agents may leave out what they don't offer. */
function readSelected(options: unknown, id: string): string | undefined {
  if (!Array.isArray(options)) return undefined
  const option = options.filter(isRecord).find((candidate) => candidate.id === id)
  return option?.type === 'select' && typeof option.currentValue === 'string'
    ? option.currentValue
    : undefined
}

/**
 * Changes what a running session uses, and answers what the backend says it uses then. A step that
 * fails ends the change; the steps before it stay.
 */
export async function setSessionModelConfig(
  sessionId: string,
  providerId: string,
  modelId?: string | null,
  thinkingEffort?: string | null,
): Promise<{ providerId?: string; modelId?: string }> {
  const { agent } = (await getAcpClient()).connection
  const set = async (configId: string, value: string): Promise<unknown> =>
    (await agent.request('session/set_config_option', { sessionId, configId, value })).configOptions

  let options = await set('provider', providerId)
  if (modelId) options = await set('model', modelId)
  if (thinkingEffort != null) options = await set('thinking_effort', thinkingEffort)
  return {
    providerId: readSelected(options, 'provider'),
    modelId: readSelected(options, 'model'),
  }
}
