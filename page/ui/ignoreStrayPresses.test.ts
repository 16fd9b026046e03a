import { beforeEach, expect, test, vi } from 'vitest'
import { ignoreStrayPresses } from './ignoreStrayPresses'

const html = `<main>
  <button id="delete">Delete</button><button id="confirm"><b id="icon"></b></button>
  <p id="text"></p><p id="other"></p><input id="field" /><input id="next" />
  <label id="label"><input type="checkbox" id="box" /></label>
  <label><input id="labelled" /></label>
  <button id="row" data-removes-row></button><button id="nextRow" data-removes-row></button>
</main>`

ignoreStrayPresses()
beforeEach(() => {
  document.body.innerHTML = html
})

const find = (id: string) => document.getElementById(id) as HTMLElement

/** Dispatches the events of a click. Returns whether the click reached the element. */
function click(id: string, detail: number): boolean {
  const onClick = vi.fn()
  find(id).addEventListener('click', onClick)
  for (const type of ['mousedown', 'click'])
    find(id).dispatchEvent(new MouseEvent(type, { detail, bubbles: true, cancelable: true }))
  return onClick.mock.calls.length > 0
}

test.each([
  ['delete', 'confirm', 2, false],
  ['delete', 'text', 2, false],
  ['text', 'confirm', 2, false],
  ['delete', 'delete', 2, true],
  ['confirm', 'icon', 2, true],
  ['label', 'box', 2, true],
  ['text', 'other', 2, true],
  ['row', 'nextRow', 3, true],
  ['row', 'confirm', 3, false],
  ['delete', 'row', 3, false],
  // Separate clicks, and those of a screen reader.
  ['delete', 'confirm', 1, true],
])(
  'after a click on %s, one on %s with the count %i counts: %s',
  (first, second, count, counts) => {
    expect(click(first, 1)).toBe(true)
    expect(click(second, count)).toBe(counts)
  },
)

test.each([
  ['delete', 'delete', false],
  ['field', 'confirm', false],
  ['field', 'next', false],
  ['field', 'field', true],
  ['labelled', 'labelled', true],
])('Enter pressed in %s and still held in %s counts: %s', (first, second, counts) => {
  const press = (id: string, repeat: boolean) => {
    const event = new KeyboardEvent('keydown', {
      ...{ key: 'Enter', repeat, bubbles: true, cancelable: true },
    })
    return find(id).dispatchEvent(event)
  }
  expect(press(first, false)).toBe(true)
  expect(press(second, true)).toBe(counts)
})
