import type { PermissionChoice } from '../../../core/agentRequests/permissions'
import type { ToolConfirmation } from '../../../core/chat/chatMessage'
import { createStore, useStore } from '../../../core/store'

export type ApprovalDecision = Exclude<PermissionChoice, 'cancel' | 'always_deny'>
type Request = Pick<ToolConfirmation, 'generation' | 'id'>

/**
 * The user's decisions by request. The conversation records a decision only when the tool has
 * finished; until then this store keeps a re-rendered question from being asked again.
 */
const decisions = createStore<Partial<Record<string, ApprovalDecision>>>({})

export const requestKey = ({ generation, id }: Request) => generation ?? id

export const rememberDecision = (request: Request, decision: ApprovalDecision) =>
  decisions.set({ [requestKey(request)]: decision })

/** Returns a function that looks up the decision on a request. */
export function useDecisions() {
  const known = useStore(decisions)
  return (request: Request): ApprovalDecision | undefined => known[requestKey(request)]
}
