import { createContext, use } from 'react'
import { useIntl } from 'react-intl'
import { formatMessageTime } from '../../../core/formatMessageTime'

/** Current date. Messages from earlier days show their date too. */
export const Today = createContext('')

export function useMessageTime(created: number): string {
  // Subscribes to the date, so that unchanged messages render again on a new day.
  use(Today)
  return formatMessageTime(created, useIntl())
}
