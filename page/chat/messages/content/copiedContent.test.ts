import { expect, test } from 'vitest'
import { copySelected, getDrawnHtml, getDrawnText } from './copiedContent'

const path = '/home/me/truck/out/report.pdf'
const chip = `<button data-path="${path}"><svg></svg><span>out/report.pdf</span></button>`

test.each([
  {
    what: 'a line',
    content: `<p><i>Saved</i> as ${chip} <b>today</b></p>`,
    from: 'Saved',
    to: 'today',
    html: `<i>Saved</i> as ${path} <b>today</b>`,
  },
  { what: 'a path alone', content: `<p>${chip}</p>`, from: 'out', to: 'out', html: path },
  {
    what: 'several messages',
    content: `<p>Hi</p><article><h2 data-name="Qem"></h2><p>${chip}</p></article>`,
    from: 'Hi',
    to: 'out',
    html: `<p>Hi</p><article><p>${path}</p></article>`,
  },
  {
    what: 'rows of a table',
    content: `<table><tbody><tr><td>${chip}</td></tr><tr><td>b</td></tr></tbody></table>`,
    from: 'out',
    to: 'b',
    html: `<table><tbody><tr><td>${path}</td></tr><tr><td>b</td></tr></tbody></table>`,
  },
])('$what is copied with whole paths', ({ content, from, to, html }) => {
  document.body.innerHTML = `<main>${content}</main>`
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const nodes: Text[] = []
  while (texts.nextNode()) nodes.push(texts.currentNode as Text)
  const start = nodes.find(({ data }) => data.startsWith(from))
  const end = nodes.find(({ data }) => data.startsWith(to))
  if (start && end) document.getSelection()?.setBaseAndExtent(start, 0, end, end.length)
  const selected = copySelected(document.querySelector('main') as HTMLElement)
  expect(selected && getDrawnHtml(selected)).toBe(html)
  expect(selected && getDrawnText(selected)).toContain(path)
})
