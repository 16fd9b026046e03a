import { memo } from 'react'
import type { ToolRequest } from '../../../core/chat/chatMessage'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { isDelegateCall, isParallelDelegateGroup } from '../../tools/delegates/delegateGroup'
import { ParallelDelegatesGroup } from '../../tools/delegates/ParallelDelegatesGroup'
import { type ToolCallProps, ToolCallWithResponse } from '../../tools/ToolCallWithResponse'
import type { ToolCallState } from '../../tools/toolCallState'

/** Memoized, so that text streaming into the same message doesn't render the tool calls again. */
const ToolCall = memo(ToolCallWithResponse)

interface Props extends Pick<ToolCallProps, 'sessionId' | 'isStreamingMessage' | 'append'> {
  requests: readonly ToolRequest[]
  /** State of each request. */
  states: readonly ToolCallState[]
  /** Notifications from each request's tool. */
  notifications: readonly (readonly SessionNotification[] | undefined)[]
}

/** Tool calls of a message. Parallel subagents are grouped at the position of the first. */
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
