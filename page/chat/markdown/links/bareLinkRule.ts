import type { MarkdownIt } from 'markdown-it'

/**
 * Makes links of addresses that begin with `www.`, as the parser does with `https://`. What begins
 * with `//` stays text.
 */
export function bareLinkRule(parser: MarkdownIt) {
  parser.linkify.add('//', null).add('www.', {
    validate(text, position, linkify) {
      const address = linkify.re.get_http_validator()
      address.lastIndex = 0
      return (address.exec(`//${text.slice(position)}`)?.[0].length ?? 2) - 2
    },
    normalize: (match) => {
      match.url = `http://${match.raw}`
    },
  })
}
