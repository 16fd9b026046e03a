/*
 * Shows an error in a tinted box, or nothing when it is missing or empty.
 */
import { ErrorText } from '../../ui/ErrorText'
export const ErrorBox = ({ error }: { error?: string }) =>
  error && (
    <ErrorText className="rounded-md border border-border-danger bg-background-danger/10 px-3 py-2">
      {error}
    </ErrorText>
  )
