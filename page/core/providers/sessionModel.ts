import { getAcpClient } from '../acp/connection'
import { isRecord } from '../isRecord'

/** The chosen value of a session option. Agents may leave out options that they don't support. */
function readSelected(options: unknown, id: string): string | undefined {
  if (!Array.isArray(options)) return undefined
  const option = options.filter(isRecord).find((candidate) => candidate.id === id)
  return option?.type === 'select' && typeof option.currentValue === 'string'
    ? option.currentValue
    : undefined
}

interface SessionModel {
  providerId?: string
  modelId?: string
}

/**
 * Changes the model settings of a running session. After each step `onChange` gets what the backend
 * says it uses now; a failing step ends the change, but earlier steps stay.
 */
export async function setSessionModelConfig(
  sessionId: string,
  chosen: { providerId: string; modelId?: string; thinkingEffort?: string },
  onChange: (reported: SessionModel) => void,
): Promise<void> {
  const { agent } = (await getAcpClient()).connection
  const steps = [
    ['provider', chosen.providerId],
    ['model', chosen.modelId],
    ['thinking_effort', chosen.thinkingEffort],
  ] as const
  for (const [configId, value] of steps) {
    if (!value) continue
    const { configOptions } = await agent.request('session/set_config_option', {
      sessionId,
      configId,
      value,
    })
    // An agent that doesn't report the option has still accepted the value.
    const accepted = { [configId]: value }
    onChange({
      providerId: readSelected(configOptions, 'provider') ?? accepted.provider,
      modelId: readSelected(configOptions, 'model') ?? accepted.model,
    })
  }
}
