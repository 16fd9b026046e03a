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

const mostBlanks = 3000

/** No writer leaves such a gap, and the converter takes the square of its length in time. */
const hasHugeGap = (body: HTMLElement) =>
  body.querySelectorAll('br').length > mostBlanks ||
  body.textContent.split(/\S+/).some((blanks) => blanks.length > mostBlanks)

/** Empty for a page fragment that is better pasted as plain text, as most are without links. */
export function htmlToMarkdown(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  if (!body.querySelector('a[href]') || hasHugeGap(body)) return ''
  return converter.turndown(body).trim()
}
