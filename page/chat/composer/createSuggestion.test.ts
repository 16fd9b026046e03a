import { expect, test } from 'vitest'
import { createSuggestion } from './createSuggestion'
import { getDraft, setDraft } from './drafts'

test('a suggested message is appended to the draft and replaces an unedited suggestion', () => {
  const suggest = createSuggestion('s')
  setDraft('s', 'Yes, ')
  suggest('Delete it')
  suggest('Delete all')
  expect(getDraft('s')).toBe('Yes, \nDelete all')

  setDraft('s', 'Yes, \nDelete almost all')
  suggest('Delete it')
  expect(getDraft('s')).toBe('Yes, \nDelete almost all\nDelete it')
})
