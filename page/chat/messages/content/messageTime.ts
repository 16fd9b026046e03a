import { createContext, use } from 'react'
import { useIntl } from 'react-intl'
import { formatMessageTime } from '../../../core/formatMessageTime'

/** The day on which the conversation is drawn. Messages of earlier days show their date too. */
export const Today = createContext('')

export function useMessageTime(created: number): string {
  // A message that hasn't changed is drawn again only for this.
  use(Today)
  return formatMessageTime(created, useIntl())
}
