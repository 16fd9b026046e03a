import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { onTurnEnd, type TurnEnd } from '../../core/session/turnEnds'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { reportTurnEnd } from './reportTurnEnd'

/** Tells the user of the end of every turn in this window, whatever is on screen. */
export function TurnEndReports() {
  const intl = useIntl()
  const setView = useNavigation()
  const report = useEffectEvent((end: TurnEnd) => {
    void reportTurnEnd(end, intl, () => setView('settings', { section: 'models' }))
  })
  useEffect(() => onTurnEnd((end) => report(end)), [])
  return null
}
