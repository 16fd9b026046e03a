/** The body of every toast: its title, and the message on the line below. */
export function ToastText({ title, msg }: { title?: string; msg?: string }) {
  return (
    <div className="min-w-0 flex-1 text-sm">
      {title && <div className="font-medium">{title}</div>}
      {msg && <div className="whitespace-pre-line">{msg}</div>}
    </div>
  )
}
