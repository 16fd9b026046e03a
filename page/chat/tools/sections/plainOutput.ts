/** Colours, cursor moves and window titles. */
const escapeSequences =
  /\u001b(?:\[[0-?]*[ -/]*[@-~]|\][^\u0007\u001b]*(?:\u0007|\u001b\\)?|[ -/]*[0-~])/g

/** A progress bar writes its line anew after a carriage return: the last state counts. */
const keepLastState = (line: string) => line.slice(line.lastIndexOf('\r') + 1)

/** What a program has printed, as it would stand on a terminal in the end, without colours. */
export function toPlainOutput(text: string): string {
  const plain = text.includes('\u001b') ? text.replace(escapeSequences, '') : text
  if (!plain.includes('\r')) return plain
  return plain
    .split('\n')
    .map((line) => keepLastState(line.replace(/\r+$/, '')))
    .join('\n')
}
