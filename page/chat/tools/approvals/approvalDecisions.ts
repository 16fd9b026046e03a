import type { ToolConfirmation } from '../../../core/chat/messages'
import type { PermissionChoice } from '../../../core/requests/permissions'
import { createStore, useStore } from '../../../core/store'

export type ApprovalDecision = Exclude<PermissionChoice, 'cancel' | 'always_deny'>
type Request = Pick<ToolConfirmation, 'generation' | 'id'>

/**
 * What the user has decided, by request. The conversation itself tells of an answer only once the
 * tool is through, and a question that is drawn again must not be asked again.
 */
const decisions = createStore<Partial<Record<string, ApprovalDecision>>>({})

export const requestKey = ({ generation, id }: Request) => generation ?? id

export const rememberDecision = (request: Request, decision: ApprovalDecision) =>
  decisions.set({ [requestKey(request)]: decision })

/** Gives the function that finds the decision on a request. */
export function useDecisions() {
  const known = useStore(decisions)
  return (request: Request): ApprovalDecision | undefined => known[requestKey(request)]
}
