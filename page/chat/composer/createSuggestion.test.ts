import { expect, test } from 'vitest'
import { createSuggestion } from './createSuggestion'
import { getDraft, setDraft } from './drafts'

test('what an app would like to say waits behind what the user types, once', () => {
  const suggest = createSuggestion('s')
  setDraft('s', 'Yes, ')
  suggest('Delete it')
  suggest('Delete all')
  expect(getDraft('s')).toBe('Yes, \nDelete all')

  setDraft('s', 'Yes, \nDelete almost all')
  suggest('Delete it')
  expect(getDraft('s')).toBe('Yes, \nDelete almost all\nDelete it')
})
