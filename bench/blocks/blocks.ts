const sentence =
  'The service reads the old records first, and **each caller** gets the same answer. '
const chinese = '服务先读取旧的记录，**每个调用者**都会得到与以前相同的答案，只是来源不同。'

const fill = (length: number, start: string, part: (index: number) => string) => {
  let text = start
  for (let index = 0; text.length < length; index++) text += part(index)
  return text.slice(0, length)
}

/** Replies that are a single block of Markdown, however long they are. */
export const blocks = {
  table: (length: number) =>
    fill(
      length,
      '| Module | Owner | Status | Notes |\n|---|---|---:|---|\n',
      (row) => `| \`module-${row}\` | Ann | ${row % 100} % | Waits for the *new* queue |\n`,
    ),
  paragraph: (length: number) => fill(length, '', () => sentence),
  chinese: (length: number) => fill(length, '', () => chinese),
  quotation: (length: number) => fill(length, '', () => `> ${sentence}\n`),
  code: (length: number) => fill(length, '```json\n[', (index) => `{"id":${index},"name":"Ann"},`),
}
