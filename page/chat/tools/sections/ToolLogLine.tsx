/** Log line of a subagent. Captures the text after the subagent's name. */
const subagentLine = /^\[subagent:\w+\]\s*(.*)$/s

export function ToolLogLine({ log }: { log: string }) {
  const message = subagentLine.exec(log)?.[1]
  if (message === undefined) return <p className="wrap-anywhere text-muted">{log}</p>
  const [firstLine = '', ...more] = message.split('\n')
  const [title, detail] = firstLine.split(' | ').map((piece) => piece.trim())
  return (
    <div>
      <p className="flex items-baseline gap-2">
        <span className="size-1.5 shrink-0 -translate-y-px rounded-full bg-blue-500" />
        <span className="min-w-0 wrap-anywhere">
          <span className="font-medium">{title || firstLine}</span>
          {detail && <span className="text-muted"> · {detail}</span>}
        </span>
      </p>
      {more.length > 0 && (
        <pre className="whitespace-pre-wrap wrap-anywhere pl-3.5 text-muted">{more.join('\n')}</pre>
      )}
    </div>
  )
}
