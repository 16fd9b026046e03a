import { memo } from 'react'
import type { ToolRequest } from '../../../core/chat/messages'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { isDelegateCall, isParallelDelegateGroup } from '../../tools/delegates/delegateGroup'
import { ParallelDelegatesGroup } from '../../tools/delegates/ParallelDelegatesGroup'
import { type ToolCallProps, ToolCallWithResponse } from '../../tools/ToolCallWithResponse'
import type { ToolCallState } from '../../tools/toolCallState'

/** Drawn again only for news of its own, not for every word that streams in beside it. */
const ToolCall = memo(ToolCallWithResponse)

interface Props extends Pick<ToolCallProps, 'sessionId' | 'isStreamingMessage' | 'append'> {
  requests: readonly ToolRequest[]
  /** One for each request. */
  states: readonly ToolCallState[]
  /** Likewise, what each running tool has told. */
  notifications: readonly (readonly SessionNotification[] | undefined)[]
}

/** The tool calls of a message. Tasks for several subagents stand together, where the first one is. */
export function ToolCalls({ requests, states, notifications, ...shared }: Props) {
  const calls = requests.map((toolRequest, index) => ({
    toolRequest,
    toolResponse: states[index]?.response,
    notifications: notifications[index],
    isPendingApproval: states[index]?.isPending ?? false,
    confirmationContent: states[index]?.confirmation,
  }))
  const delegates = isParallelDelegateGroup(requests)
    ? calls.filter(({ toolRequest }) => isDelegateCall(toolRequest))
    : []
  return (
    <div className="flex flex-col gap-1.5">
      {calls.map((call) => {
        if (call === delegates[0])
          return <ParallelDelegatesGroup key="delegates" items={delegates} {...shared} />
        if (delegates.includes(call)) return null
        return <ToolCall key={call.toolRequest.id} {...call} {...shared} />
      })}
    </div>
  )
}
