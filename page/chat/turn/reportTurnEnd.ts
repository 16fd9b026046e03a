import type { IntlShape } from 'react-intl'
import {
  classifySendError,
  isProviderNotSetError,
  type SendErrorKind,
} from '../../core/chat/sendErrors'
import { chatStoreReader } from '../../core/chat/store'
import { showErrorToast } from '../../ui/toasts/showToast'
import { formatMinutes } from '../status/elapsed'
import { chatMessages as messages } from './messages'

const longTurn = 60_000

const reasons = {
  diskSpace: messages.sendErrorReasonDiskSpace,
  auth: messages.sendErrorReasonAuth,
  credits: messages.sendErrorReasonCredits,
  contextLength: messages.sendErrorReasonContextLength,
  model: messages.sendErrorReasonModel,
  rateLimit: messages.sendErrorReasonRateLimit,
  server: messages.sendErrorReasonServer,
  network: messages.sendErrorReasonNetwork,
  other: messages.sendErrorReasonOther,
} satisfies Record<SendErrorKind, unknown>

function showFailure(
  error: string,
  reason: string,
  intl: IntlShape,
  openModelSettings: () => void,
) {
  const title = intl.formatMessage(messages.sendErrorTitle)
  if (!isProviderNotSetError(error)) return showErrorToast({ title, msg: `${reason} · ${error}` })
  return showErrorToast({
    title,
    msg: intl.formatMessage(messages.sendErrorProviderNotSet),
    action: {
      label: intl.formatMessage(messages.sendErrorProviderNotSetAction),
      onClick: openModelSettings,
    },
  })
}

const isShown = (sessionId: string) =>
  document.visibilityState === 'visible' &&
  new URLSearchParams(window.location.hash.split('?')[1]).get('resumeSessionId') === sessionId

/** The user wants notifications and isn't looking at the session. */
async function isToBeNotified(sessionId: string): Promise<boolean> {
  try {
    const [enabled, hasFocus] = await Promise.all([
      hostBridge.getSetting('enableNotifications'),
      hostBridge.isAnyWindowFocused(),
    ])
    return enabled === true && !(hasFocus && isShown(sessionId))
  } catch (error) {
    console.warn('Failed to resolve notification settings:', error)
    return false
  }
}

interface TurnEnd {
  sessionId: string
  /** What the turn failed with. */
  error?: string
  /** In milliseconds. */
  duration: number
}

/** Tells the user that a turn has ended, as loudly as it takes. */
export async function reportTurnEnd(
  { sessionId, error, duration }: TurnEnd,
  intl: IntlShape,
  openModelSettings: () => void,
): Promise<void> {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  // A turn without credits fails too, but the conversation tells of it already.
  const failure = error ?? snapshot?.submitError
  const reason = intl.formatMessage(reasons[classifySendError(failure)])
  if (error !== undefined) showFailure(error, reason, intl, openModelSettings)
  if (failure === undefined) hostBridge.playNotificationSound('task-complete')

  if (failure === undefined && duration < longTurn) return
  if (!(await isToBeNotified(sessionId))) return
  const time = formatMinutes(Math.max(0, Math.round(duration / 1000)))
  const [title, text] =
    failure === undefined
      ? [
          intl.formatMessage(messages.notificationTaskCompleteTitle),
          intl.formatMessage(messages.notificationTaskCompleteBodyWithDuration, { duration: time }),
        ]
      : [
          intl.formatMessage(messages.notificationTaskFailedTitle),
          intl.formatMessage(messages.notificationTaskFailedBody, { reason, duration: time }),
        ]
  const name = snapshot?.session?.name.trim()
  hostBridge.showNotification({ title, body: name ? `${name} · ${text}` : text, sessionId })
}
