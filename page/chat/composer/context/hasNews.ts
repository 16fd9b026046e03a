import type { ContextAlert } from './contextAlert'

/** What the user reads in an alert. Its functions and icons may be new each time. */
const textOf = ({ type, message, progress, action }: ContextAlert) =>
  JSON.stringify([type, message, progress, action?.text])

/** True when an alert that wants to be seen at once is new or has changed. */
export const hasNews = (
  alerts: readonly ContextAlert[],
  previous: readonly ContextAlert[],
): boolean =>
  alerts.some((alert, index) => {
    const before = previous[index]
    return alert.autoShow && (!before || textOf(before) !== textOf(alert))
  })
