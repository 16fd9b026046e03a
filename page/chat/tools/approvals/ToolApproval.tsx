import type { ToolConfirmation } from '../../../core/chat/messages'
import { ApprovalPrompt } from './ApprovalPrompt'
import { ToolApprovalButtons } from './ToolApprovalButtons'

interface Props {
  sessionId: string
  confirmation: ToolConfirmation
}

/** The question whether a call may run, beneath what shows the call. */
export const ToolApproval = ({ sessionId, confirmation }: Props) => (
  <div className="flex flex-col gap-2 px-3 pt-1 pb-3">
    {confirmation.prompt && <ApprovalPrompt text={confirmation.prompt} />}
    <ToolApprovalButtons data={{ ...confirmation, sessionId }} />
  </div>
)
