import type { IntlShape } from 'react-intl'
import {
  classifySendError,
  isProviderNotSetError,
  type SendErrorKind,
} from '../../core/chat/failureKinds'
import { chatMessages as messages } from './messages'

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

/** Describes why a turn failed: `reason` is short, `text` has all details. */
export function describeFailure(error: string, { formatMessage }: IntlShape) {
  const reason = formatMessage(reasons[classifySendError(error)])
  const lacksProvider = isProviderNotSetError(error)
  const text = lacksProvider
    ? formatMessage(messages.sendErrorProviderNotSet)
    : `${reason} · ${error}`
  return { reason, text, lacksProvider }
}
