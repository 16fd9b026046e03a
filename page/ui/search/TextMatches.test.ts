import { afterEach, beforeEach, expect, test } from 'vitest'
import { type TextMatch, TextMatches } from './TextMatches'

beforeEach(() => {
  // The test's page has no layout; everything in it shows.
  Element.prototype.checkVisibility = () => true
})
afterEach(() => {
  document.body.innerHTML = ''
})

function find(html: string, term: string, caseSensitive = false) {
  document.body.innerHTML = html
  const matches = new TextMatches(document.body, term, caseSensitive)
  const observer = new MutationObserver(() => {})
  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
  return () => {
    matches.noteChanges(observer.takeRecords())
    matches.refresh()
    return matches.list
  }
}

/** The text around a match, and the match itself between lines. */
const show = ({ text: { data }, start, end }: TextMatch) =>
  `${data.slice(0, start)}|${data.slice(start, end)}|${data.slice(end)}`

test.each<[why: string, html: string, term: string, found: string[]]>([
  ['upper and lower case', 'Foo foo', 'foo', ['|Foo| foo', 'Foo |foo|']],
  ['letters that grow in lower case', 'İstanbul foo', 'FOO', ['İstanbul |foo|']],
  ['no pattern', 'a.b axb (a.b)', 'a.b', ['|a.b| axb (a.b)', 'a.b axb (|a.b|)']],
  ['no overlap', 'aaa', 'aa', ['|aa|a']],
  ['piece by piece', 'foo <b>foo</b>bar', 'foo', ['|foo| ', '|foo|']],
  ['not across pieces', 'fo<b>o</b>', 'foo', []],
  ['what is seen', '<i class="sr-only">foo</i><math><mi>foo</mi></math>', 'foo', []],
])('finds %s', (_why, html, term, found) => {
  expect(find(html, term)().map(show)).toEqual(found)
})

test('case counts on demand', () => {
  expect(find('Foo foo', 'foo', true)().map(show)).toEqual(['Foo |foo|'])
})

/** The same numbers from 0 up to 1 in each run. */
function createDice(seed: number) {
  let state = seed
  return (sides: number) => {
    state = (state * 48271) % 2147483647
    return state % sides
  }
}

test('whatever changes in the text, it finds what reading all of it again would', () => {
  const read = find('<p>foo</p>', 'foo')
  const roll = createDice(7)
  const pick = () => {
    const elements = [document.body, ...document.querySelectorAll('p, b')]
    return elements[roll(elements.length)] ?? document.body
  }
  const pickChild = (parent: Node) => parent.childNodes[roll(parent.childNodes.length + 1)] ?? null
  const create = (name: string) => {
    const element = document.createElement(name)
    element.textContent = `${name} foo`
    return element
  }
  const changes = [
    (place: Element) => place.insertBefore(create('p'), pickChild(place)),
    (place: Element) => place.insertBefore(create('b'), pickChild(place)),
    (place: Element) => place.insertBefore(document.createTextNode('and foo'), pickChild(place)),
    (place: Element) => place !== document.body && roll(3) === 0 && place.remove(),
    (place: Element) => {
      const child = pickChild(place)
      if (child instanceof Text) child.data = ['', 'foo', 'no', `${child.data} foo`][roll(4)] ?? ''
    },
    (place: Element) => {
      const moved = pick()
      if (!moved.contains(place)) place.insertBefore(moved, pickChild(place))
    },
  ]
  for (let round = 0; round < 500; round += 1) {
    for (let change = roll(4); change >= 0; change -= 1) changes[roll(changes.length)]?.(pick())
    const known = read()
    const { list } = new TextMatches(document.body, 'foo', false)
    expect(known.length).toBe(list.length)
    expect(
      known.every(
        ({ text, start }, index) => text === list[index]?.text && start === list[index].start,
      ),
    ).toBe(true)
  }
})
