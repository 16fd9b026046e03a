import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { onTurnEnd, type TurnEnd } from '../../core/session/turnEnds'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { followQuestions, reportQuestion } from './reportQuestions'
import { reportTurnEnd } from './reportTurnEnd'

/**
 * Notifies the user when any turn in this window ends or waits for an answer, even if its chat isn't
 * on screen.
 */
export function TurnEndReports() {
  const intl = useIntl()
  const setView = useNavigation()
  const report = useEffectEvent((end: TurnEnd) =>
    reportTurnEnd(end, intl, () => setView('settings', { section: 'models' })),
  )
  useEffect(() => onTurnEnd((end) => void report(end)), [])
  const reportWaiting = useEffectEvent((sessionId: string) => reportQuestion(sessionId, intl))
  useEffect(() => followQuestions((sessionId) => void reportWaiting(sessionId)), [])
  return null
}
