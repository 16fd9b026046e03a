/*
 * Wraps the backend's live voice requests. Asking for availability and starting both send the
 * agent loop setting, read anew for each call, while stopping needs only the two ids.
 */
import { getAcpClient } from '../../../core/acp/connection'
import type { LiveVoiceAvailability } from './liveVoiceTypes'

/** Request metadata: the agent loop that the next turns of the session will use. */
async function readAgentLoop() {
  // The stored setting is the inverse of the flag sent, so an unset one counts as `true`.
  const unrolledAgentLoop = !(await hostBridge.getSetting('useLegacyAgentLoop'))
  return { qem: { unrolledAgentLoop } }
}

export async function getLiveVoiceAvailability(sessionId?: string): Promise<LiveVoiceAvailability> {
  const _meta = await readAgentLoop()
  const { qem } = await getAcpClient()
  return qem.sessionLiveVoiceAvailability_unstable({ sessionId, _meta })
}

export async function startLiveVoiceInteraction(sessionId: string, offerSdp: string) {
  const _meta = await readAgentLoop()
  const { qem } = await getAcpClient()
  return qem.sessionLiveVoiceStart_unstable({ sessionId, offerSdp, _meta })
}

/**
 * Rejects if the backend refuses, and `createLiveVoice` then looks for an outcome reported
 * earlier.
 */
export async function stopLiveVoiceInteraction(sessionId: string, interactionId: string) {
  const { qem } = await getAcpClient()
  await qem.sessionLiveVoiceStop_unstable({ sessionId, interactionId })
}
