import { showHiddenCharacters } from '../../../core/showHiddenCharacters'

/** Why the agent asks, in its own words. */
export const ApprovalPrompt = ({ text }: { text: string }) => (
  <p className="wrap-anywhere whitespace-pre-wrap text-amber-700 text-sm dark:text-amber-400">
    {showHiddenCharacters(text)}
  </p>
)
