import type { IntlShape } from 'react-intl'
import type { ToolConfirmation } from '../../../core/chat/chatMessage'
import { revealLine } from '../../../core/consent/revealText'
import { getToolTitle } from '../toolNames'
import { toolConfirmationMessages as messages } from './messages'

/** A request with an explanation is about this one call, so it can't be allowed for good. */
export const canAlwaysAllow = ({
  prompt,
  offersAlways,
}: Pick<ToolConfirmation, 'prompt' | 'offersAlways'>): boolean => !prompt && offersAlways === true

/** Asks whether a tool call may run, in the application's own words. */
export function approvalQuestion({ toolName, prompt }: ToolConfirmation, intl: IntlShape): string {
  const question = prompt ? messages.allowToolCallWithName : messages.qemWouldLikeToCallWithName
  return intl.formatMessage(question, { toolName: revealLine(getToolTitle(toolName), intl) })
}
