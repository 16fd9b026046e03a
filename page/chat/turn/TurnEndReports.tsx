import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { onTurnEnd, type TurnEnd } from '../../core/session/turnEnds'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { isOnScreen } from '../session/isOnScreen'
import { announceReply } from './announceReply'
import { reportTurnEnd } from './reportTurnEnd'

/** Tells the user of the end of every turn in this window, whatever is on screen. */
export function TurnEndReports() {
  const intl = useIntl()
  const setView = useNavigation()
  const report = useEffectEvent((end: TurnEnd) => {
    if (end.error === undefined && isOnScreen(end.sessionId)) announceReply(end.sessionId)
    void reportTurnEnd(end, intl, () => setView('settings', { section: 'models' }))
  })
  useEffect(() => onTurnEnd((end) => report(end)), [])
  return null
}
