import type { SessionNotification, ToolCallUpdate } from '@agentclientprotocol/sdk/unstable'
import { readToolNotification } from '../../../protocol/acpMeta'
import type {
  ProviderDeviceCodeNotification_unstable,
  QemSessionNotification_unstable,
} from '../../../protocol/fromBackend'
import { AppEvents, dispatchAppEvent } from '../appEvents'
import { tellLiveVoiceInteractionEnded } from './liveVoiceEnd'
import { chatStore, chatStoreReader } from './store'

function passOnPlatformEvent(sessionId: string, update: ToolCallUpdate): void {
  if (update.status === 'completed' || update.status === 'failed') return
  const notification = readToolNotification(update._meta)
  if (notification?.type !== 'platform_event') return
  dispatchAppEvent(AppEvents.PLATFORM_EVENT, { ...notification.params, sessionId })
}

export async function handleSessionUpdate(notification: SessionNotification): Promise<void> {
  const { sessionId, update } = notification
  const knownName = chatStoreReader.getSnapshot(sessionId)?.session?.name
  chatStore.applyAcpSessionNotification(notification)
  if (update.sessionUpdate === 'tool_call_update') passOnPlatformEvent(sessionId, update)
  if (update.sessionUpdate === 'session_info_update' && update.title && update.title !== knownName)
    dispatchAppEvent(AppEvents.SESSION_RENAMED, { sessionId, newName: update.title })
}

export async function handleQemSessionUpdate({
  sessionId,
  update,
}: QemSessionNotification_unstable): Promise<void> {
  if (update.sessionUpdate === 'live_voice_interaction_ended')
    tellLiveVoiceInteractionEnded({ sessionId, update })
  else chatStore.applyAcpQemSessionNotification({ sessionId, update })
}

export async function handleProviderDeviceCode(
  code: ProviderDeviceCodeNotification_unstable,
): Promise<void> {
  dispatchAppEvent(AppEvents.DEVICE_CODE, code)
}
