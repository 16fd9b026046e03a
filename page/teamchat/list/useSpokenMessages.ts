import { useEffect, useRef } from 'react'
import { useIntl } from 'react-intl'
import { type ColabMessage, isRecalled } from '../../core/aqo/conversations'
import { announce } from '../../ui/announce'
import { withLabel } from '../../ui/joinTexts'
import { isMine, quoteTextOf } from './messageFacts'

/** Has screen readers say what others write to the group while it is open. */
export function useSpokenMessages(
  list: readonly ColabMessage[],
  me: string,
  findName: (uid: string) => string,
): void {
  const intl = useIntl()
  const heardUpTo = useRef<number>(undefined)
  useEffect(() => {
    const newest = list.at(-1)?.seq
    if (newest === undefined) return
    const known = heardUpTo.current ?? newest
    heardUpTo.current = Math.max(known, newest)
    for (const message of list.filter(({ seq }) => seq > known))
      if (!isMine(message, me) && !isRecalled(message))
        announce(withLabel(intl, findName(message.sender_uid), quoteTextOf(message, intl)))
  }, [list, me, findName, intl])
}
