import type { IntlShape } from 'react-intl'
import { chatMessages } from '../../chat/turn/messages'
import { openColabConversation } from '../../core/aqo/openConversation'
import { withLabel } from '../../ui/joinTexts'
import { showErrorToast } from '../../ui/toasts/showToast'
import { colab } from '../client/colab'
import { describeFailure } from '../client/failure'

/** Sends a group's draft. An open group shows a failure itself, else a toast does. */
export async function sendDraft(group: string, name: string, intl: IntlShape): Promise<void> {
  const failure = await colab.send(group)
  if (failure === undefined || openColabConversation.get() === group) return
  showErrorToast({
    title: intl.formatMessage(chatMessages.sendErrorTitle),
    msg: withLabel(intl, name, describeFailure(failure, intl)),
  })
}
