import { expect, test } from 'vitest'
import { defaultKeyboardShortcuts } from '../../bridge/settings'
import { withoutUnknownKeys } from './accelerators'

test('only shortcuts that the runtime can’t parse are left out of the menu', () => {
  const known = {
    ...defaultKeyboardShortcuts,
    find: 'CommandOrControl+Shift+Plus',
    settings: 'F12',
  }
  expect(withoutUnknownKeys(known)).toEqual(known)
  const unknown = { find: 'CommandOrControl++', findNext: 'Nonsense+Q', newChat: 'Control+Ä' }
  expect(withoutUnknownKeys({ ...known, ...unknown })).toEqual({
    ...known,
    find: null,
    findNext: null,
    newChat: null,
  })
})
