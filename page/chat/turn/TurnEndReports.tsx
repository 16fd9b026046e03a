import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { onTurnEnd, type TurnEnd } from '../../core/session/turnEnds'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { isOnScreen } from '../session/isOnScreen'
import { announceReply } from './announceReply'
import { reportTurnEnd } from './reportTurnEnd'

/** Notifies the user when any turn in this window ends, even if its chat isn't on screen. */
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
