/** Terminal escape sequences for colours, cursor moves and window titles. */
const escapeSequences =
  /\u001b(?:\[[0-?]*[ -/]*[@-~]|\][^\u0007\u001b]*(?:\u0007|\u001b\\)?|[ -/]*[0-~])/g

/** Progress bars overwrite their line after a carriage return. Only the last state is kept. */
const keepLastState = (line: string) => line.slice(line.lastIndexOf('\r') + 1)

/** Converts a program's output to what a terminal would show in the end, without colours. */
export function toPlainOutput(text: string): string {
  const plain = text.includes('\u001b') ? text.replace(escapeSequences, '') : text
  if (!plain.includes('\r')) return plain
  return plain
    .split('\n')
    .map((line) => keepLastState(line.replace(/\r+$/, '')))
    .join('\n')
}
