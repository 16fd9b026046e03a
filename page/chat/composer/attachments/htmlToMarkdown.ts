import Turndown from 'turndown'

const converter = new Turndown({
  headingStyle: 'atx',
  bulletListMarker: '-',
  codeBlockStyle: 'fenced',
}).addRule('links', {
  filter: (node) => node.nodeName === 'A' && node.hasAttribute('href'),
  // A line break within its text would end a link.
  replacement: (text, node) =>
    `[${text.replace(/\s*\n\s*/g, ' ').trim()}](${node.getAttribute('href')})`,
})

/** Empty for a page fragment without links, which loses nothing as plain text. */
export function htmlToMarkdown(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  return body.querySelector('a[href]') ? converter.turndown(body).trim() : ''
}
