/** Content of every toast: its title, and the message below. */
export function ToastText({ title, msg }: { title?: string; msg?: string }) {
  return (
    <div className="min-w-0 flex-1 text-sm">
      {title && <div className="font-medium">{title}</div>}
      {msg && (
        <div className="thin-scrollbar max-h-48 overflow-y-auto whitespace-pre-line [overflow-wrap:anywhere]">
          {msg}
        </div>
      )}
    </div>
  )
}
