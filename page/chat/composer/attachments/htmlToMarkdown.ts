import Turndown from 'turndown'

/** Addresses without blanks or unbalanced brackets, which Markdown accepts without `<>`. */
const plainAddress = /^[^\s()]*(\([^\s()]*\)[^\s()]*)*$/

const converter = new Turndown({
  headingStyle: 'atx',
  bulletListMarker: '-',
  codeBlockStyle: 'fenced',
})
  .remove('style')
  .addRule('links', {
    filter: (node) => node.nodeName === 'A' && node.hasAttribute('href'),
    // Joins the lines of the link text, since a blank line would end the link.
    replacement(text, node) {
      const address = node.getAttribute('href') ?? ''
      const target = plainAddress.test(address) ? address : `<${address}>`
      return `[${text.replace(/\s*\n\s*/g, ' ').trim()}](${target})`
    },
  })
  // A picture that is part of the page would be a text of many thousand letters.
  .addRule('embeddedPictures', {
    filter: (node) => node.nodeName === 'IMG' && /^data:/i.test(node.getAttribute('src') ?? ''),
    replacement: (_text, node) => node.getAttribute('alt') ?? '',
  })
  // Tables look as in plain text: a line for each row, with tabs between the cells.
  .addRule('rows', { filter: 'tr', replacement: (text) => `\n${text}\n` })
  .addRule('cells', {
    filter: ['th', 'td'],
    // Without the blank, the converter would remove the tab of an empty first cell.
    replacement: (text, cell) => (text.trim() || ' ') + (cell.nextElementSibling ? '\t' : ''),
  })

// Keeps signs without a backslash before them, which the user and the agent would see.
converter.escape = (text) => text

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
  return converter.turndown(body)
}
