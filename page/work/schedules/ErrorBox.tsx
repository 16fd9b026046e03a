/** Shows why something failed, and nothing without an error. */
export const ErrorBox = ({ error }: { error?: string }) =>
  error && (
    <p
      role="alert"
      className="whitespace-pre-line rounded-md border border-border-danger bg-background-danger/10 px-3 py-2 text-sm text-text-danger [overflow-wrap:anywhere]"
    >
      {error}
    </p>
  )
