import Turndown from 'turndown'

/** Addresses without blanks or unbalanced brackets, which Markdown accepts without `<>`. */
const plainAddress = /^[^\s()]*(\([^\s()]*\)[^\s()]*)*$/

const converter = new Turndown({
  headingStyle: 'atx',
  bulletListMarker: '-',
  codeBlockStyle: 'fenced',
}).addRule('links', {
  filter: (node) => node.nodeName === 'A' && node.hasAttribute('href'),
  // Joins the lines of the link text, since a blank line would end the link.
  replacement(text, node) {
    const address = node.getAttribute('href') ?? ''
    const target = plainAddress.test(address) ? address : `<${address}>`
    return `[${text.replace(/\s*\n\s*/g, ' ').trim()}](${target})`
  },
})

const maxBlanks = 3000

/** Whether a gap is too long to convert: run time grows with the square of its length. */
const hasHugeGap = (body: HTMLElement) =>
  body.querySelectorAll('br').length > maxBlanks ||
  body.textContent.split(/\S+/).some((blanks) => blanks.length > maxBlanks)

/**
 * Converts pasted HTML. Returns an empty string when plain text is the better choice: without
 * links, or with a huge gap.
 */
export function htmlToMarkdown(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  if (!body.querySelector('a[href]') || hasHugeGap(body)) return ''
  return converter.turndown(body).trim()
}
