import type { ToolConfirmation } from '../../../core/chat/messages'
import { showHiddenCharacters } from '../../../core/showHiddenCharacters'
import { ToolIconWithStatus } from '../header/ToolIconWithStatus'
import { getShortToolName } from '../toolNames'
import { ApprovalPrompt } from './ApprovalPrompt'
import { CallInFull } from './CallInFull'
import { ToolApprovalButtons } from './ToolApprovalButtons'

interface Props {
  confirmation: ToolConfirmation & { sessionId: string }
  /** The user has yet to decide. */
  isAsking: boolean
}

/** The question whether a call may run, and then what the user has decided. */
export function ToolApproval({ confirmation, isAsking }: Props) {
  const { toolName, prompt } = confirmation
  return (
    <div className="flex flex-col gap-2.5 px-3 py-2.5">
      {isAsking && (
        <p className="flex items-center gap-2 font-mono text-[12.5px] tracking-tight">
          <ToolIconWithStatus toolName={getShortToolName(toolName)} status="pending" />
          <span className="wrap-anywhere">{showHiddenCharacters(toolName)}</span>
        </p>
      )}
      {prompt && <ApprovalPrompt text={prompt} />}
      {isAsking && <CallInFull args={confirmation.arguments} />}
      <ToolApprovalButtons data={confirmation} />
    </div>
  )
}
