import { AppEvents, dispatchAppEvent } from '../appEvents'
import { isTextCovered } from './coveredText'
import { scrollToRest } from './scrollToRest'

/** Brings more of a question into view. False when the user could already read all of it. */
export function showRest(question: Element): boolean {
  if (!isTextCovered(question)) return scrollToRest(question)
  dispatchAppEvent(AppEvents.DOCK_FLOATING_APPS)
  return true
}
