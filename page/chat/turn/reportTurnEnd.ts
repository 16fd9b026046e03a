import type { IntlShape } from 'react-intl'
import { chatStoreReader } from '../../core/chat/store'
import type { TurnEnd } from '../../core/session/turnEnds'
import { showErrorToast } from '../../ui/toasts/showToast'
import { isOnScreen } from '../session/isOnScreen'
import { describeFailure } from './describeFailure'
import { chatMessages as messages } from './messages'
import { notifyOfTurnEnd } from './notifyOfTurnEnd'

function showFailure(error: string, intl: IntlShape, openModelSettings: () => void) {
  const { text, lacksProvider } = describeFailure(error, intl)
  const action = {
    label: intl.formatMessage(messages.sendErrorProviderNotSetAction),
    onClick: openModelSettings,
  }
  const title = intl.formatMessage(messages.sendErrorTitle)
  showErrorToast({ title, msg: text, action: lacksProvider ? action : undefined })
}

/**
 * Notifies the user of the end of a turn with a sound, a toast or a system notification, depending
 * on its result and duration and on what is on screen.
 */
export async function reportTurnEnd(
  { sessionId, error, duration }: TurnEnd,
  intl: IntlShape,
  openModelSettings: () => void,
): Promise<void> {
  // Missing credits are also a failure, but already shown in the conversation.
  const failure = error ?? chatStoreReader.getSnapshot(sessionId)?.submitError
  // A chat on screen shows the error itself, and a toast would cover it.
  if (error !== undefined && !isOnScreen(sessionId)) showFailure(error, intl, openModelSettings)
  if (failure === undefined) hostBridge.playNotificationSound('task-complete')
  await notifyOfTurnEnd({ sessionId, failure, duration }, intl)
}
