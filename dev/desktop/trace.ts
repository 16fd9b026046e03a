import { appendFileSync } from 'node:fs'

/** One line for each effect that a person at the screen would notice. */
export function trace(call: string, ...args: unknown[]): void {
  const file = process.env.DESKTOP_TRACE
  if (file) appendFileSync(file, `${JSON.stringify({ call, args })}\n`)
}

/** For what is given up here and would be seen on a real desktop. */
export function tell(text: string): void {
  console.error(`[desktop] ${text}`)
}
