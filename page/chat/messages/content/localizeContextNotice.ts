import type { IntlShape } from 'react-intl'
import { contextManagementMessages as messages } from './messages'

// The backend reports its context management in English sentences, which are translated here.

export function localizeContextNotice(text: string, { formatMessage }: IntlShape): string
export function localizeContextNotice(text: undefined, intl: IntlShape): undefined
export function localizeContextNotice(text: string | undefined, intl: IntlShape): string | undefined
export function localizeContextNotice(text: string | undefined, { formatMessage }: IntlShape) {
  if (!text) return text
  const percent = /Exceeded auto-compact threshold of (\d+)%/i.exec(text)?.[1]
  if (percent) return formatMessage(messages.autoCompactThreshold, { percent })
  if (/is compacting the conversation/i.test(text))
    return formatMessage(messages.compactingConversation)
  if (/returned an empty response/i.test(text)) return formatMessage(messages.emptyResponse)
  return text
}

export const localizeCompactionNotice = (text: string, { formatMessage }: IntlShape) =>
  /^Compaction complete\.?$/i.test(text.trim()) ? formatMessage(messages.compactionComplete) : text
