import { StrangersText } from '../../../core/consent/StrangersText'

/** Why the agent asks, in its own words. */
export const ApprovalPrompt = ({ text }: { text: string }) => (
  <p className="wrap-anywhere whitespace-pre-wrap text-amber-700 text-sm dark:text-amber-400">
    <StrangersText text={text} />
  </p>
)
