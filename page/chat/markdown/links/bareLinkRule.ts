import type { MarkdownIt } from 'markdown-it'

type Linkify = MarkdownIt['linkify']

/**
 * Words right after an address, in languages without blanks such as Chinese. After a slash or before
 * a file's ending they belong to the address.
 */
const wordsBehind = /(?<=[a-z\d])[\p{Lo}\p{Lm}]+$/iu

/** Returns the length of the address that begins with the `//` at `position`. */
function measureAddress(text: string, position: number, linkify: Linkify): number {
  const address = linkify.re.get_http_validator()
  address.lastIndex = position
  return (address.exec(text)?.[0] ?? '').replace(wordsBehind, '').length
}

/**
 * Makes links of addresses that begin with `www.`, as the parser does with `https://`. What begins
 * with `//` stays text.
 */
export function bareLinkRule(parser: MarkdownIt) {
  parser.linkify
    .add('//', null)
    .add('http:', { validate: measureAddress })
    .add('https:', { validate: measureAddress })
    .add('www.', {
      validate: (text, position, linkify) =>
        Math.max(0, measureAddress(`//${text.slice(position)}`, 0, linkify) - 2),
      normalize: (match) => {
        match.url = `http://${match.raw}`
      },
    })
}
