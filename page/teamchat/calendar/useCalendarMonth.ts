import { useEffect, useState } from 'react'
import { type CalendarMonth, loadCalendarMonth } from './loadCalendarMonth'

interface State {
  /** Reply for the month; while that loads, still the previous month's. */
  reply?: CalendarMonth
  isLoading: boolean
  error?: unknown
}

/** Loads a month of the team calendar; a new `attempt` loads it again. */
export function useCalendarMonth(month: string, attempt: number, convId: string): State {
  const [state, setState] = useState<State>({ isLoading: true })
  useEffect(() => {
    // Drops stale responses for months that are no longer shown.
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
