import Turndown from 'turndown'

/** Without blanks or unmatched brackets, at which Markdown would take it to end. */
const plainAddress = /^[^\s()]*(\([^\s()]*\)[^\s()]*)*$/

const converter = new Turndown({
  headingStyle: 'atx',
  bulletListMarker: '-',
  codeBlockStyle: 'fenced',
}).addRule('links', {
  filter: (node) => node.nodeName === 'A' && node.hasAttribute('href'),
  // A line break within its text would end a link.
  replacement(text, node) {
    const address = node.getAttribute('href') ?? ''
    const target = plainAddress.test(address) ? address : `<${address}>`
    return `[${text.replace(/\s*\n\s*/g, ' ').trim()}](${target})`
  },
})

/** Empty for a page fragment without links, which loses nothing as plain text. */
export function htmlToMarkdown(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  return body.querySelector('a[href]') ? converter.turndown(body).trim() : ''
}
