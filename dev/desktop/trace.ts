import { appendFileSync } from 'node:fs'

/** Records an effect that the user would notice on a real desktop, such as a notification. */
export function trace(call: string, ...args: unknown[]): void {
  const file = process.env.DESKTOP_TRACE
  if (file) appendFileSync(file, `${JSON.stringify({ call, args })}\n`)
}

/** Prints a message to the developer, such as about a dialog that was cancelled. */
export function tell(text: string): void {
  console.error(`[desktop] ${text}`)
}
