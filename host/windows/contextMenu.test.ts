import { expect, test } from 'vitest'
import { contextMenuItems } from './contextMenu'

const nothing = {
  dictionarySuggestions: [],
  misspelledWord: '',
  selectionText: '',
  isEditable: false,
}
const misspelled = { ...nothing, misspelledWord: 'teh', dictionarySuggestions: ['the', 'ten'] }

test.each([
  ['a misspelled word', { ...misspelled, isEditable: true }, 'the, ten, Add to dictionary, Paste'],
  [
    'a selected misspelled word',
    { ...misspelled, selectionText: 'teh' },
    'the, ten, Add to dictionary, separator, Cut, Copy',
  ],
  ['selected text', { ...nothing, selectionText: 'word' }, 'Cut, Copy'],
  ['nothing', nothing, ''],
])('the menu on %s', (_case, clicked, expected) => {
  const items = contextMenuItems(clicked, {
    replaceWord: () => {},
    addToDictionary: () => {},
    translate: (label) => label,
  })
  expect(items.map(({ label, type }) => label ?? type).join(', ')).toBe(expected)
})
