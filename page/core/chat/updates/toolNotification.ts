/*
 * Turns what a running tool reports in an update's metadata into a `notification` effect that
 * carries the call's id. Live output takes a detour through `print`, supplied by the caller, which
 * adds it to the call's earlier output. An update without a notification has no effects.
 */
import type { ToolCallUpdate } from '@agentclientprotocol/sdk/unstable'
import { readToolNotification, type ToolNotification } from '../../../../protocol/acpMeta'
import type { LiveText } from '../liveOutput'
import type { SessionNotification } from '../snapshot'
import type { SessionEffect } from './effects'

function toMessage(
  notification: ToolNotification,
  print: (output: string) => LiveText,
): SessionNotification['message'] {
  switch (notification.type) {
    case 'message':
      return { method: 'notifications/message', params: notification.params }
    case 'progress':
      return { method: 'notifications/progress', params: notification.params }
    case 'platform_event':
      return { method: 'platform_event', params: notification.params }
    case 'live_output':
      // Chunks 'c' and 'd' reach `print` as the single string 'cd'. The message then carries the
      // call's whole `LiveText`, not just the new part.
      return {
        method: 'qem/live_output',
        text: print(notification.params.chunks.map(({ output }) => output).join('')),
      }
  }
}

/** Reads the notification that a running tool has sent with an update. */
export function takeToolNotification(
  update: ToolCallUpdate,
  print: (output: string) => LiveText,
): readonly SessionEffect[] {
  const received = readToolNotification(update._meta)
  if (!received) return []
  // `toMessage` must run once per update, since `print` appends each time.
  const notification: SessionNotification = {
    type: 'Notification',
    request_id: update.toolCallId,
    message: toMessage(received, print),
  }
  return [{ type: 'notification', notification }]
}
