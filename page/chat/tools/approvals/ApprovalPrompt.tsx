import { StrangersText } from '../../../core/consent/StrangersText'

/** The agent's own explanation of why it asks for permission. */
export const ApprovalPrompt = ({ text }: { text: string }) => (
  <p className="wrap-anywhere whitespace-pre-wrap text-amber-700 text-sm dark:text-amber-400">
    <StrangersText text={text} />
  </p>
)
