import { useEffect, useState } from 'react'
import { type CalendarMonth, loadCalendarMonth } from './calendarMonth'

interface State {
  /** Of the month before while the next one loads. */
  reply?: CalendarMonth
  isLoading: boolean
  error?: unknown
}

/** What the team did in a month. Another attempt loads it anew. */
export function useCalendarMonth(month: string, attempt: number, convId: string): State {
  const [state, setState] = useState<State>({ isLoading: true })
  useEffect(() => {
    // An answer for a month that isn't on screen any more counts for nothing.
    let isShown = true
    setState(({ reply }) => ({ reply, isLoading: true }))
    loadCalendarMonth(month, convId).then(
      (reply) => isShown && setState({ reply, isLoading: false }),
      (error: unknown) => isShown && setState(({ reply }) => ({ reply, isLoading: false, error })),
    )
    return () => {
      isShown = false
    }
  }, [month, attempt, convId])
  return state
}
