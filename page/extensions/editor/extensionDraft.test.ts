import { expect, test } from 'vitest'
import { defaultExtensionFormState } from '../../core/extensions/extensionForm'
import {
  type ExtensionDraft,
  hasUnsavedExtensionChanges,
  isExtensionFormValid,
  toDraft,
  toForm,
} from './extensionDraft'

const empty = toDraft(defaultExtensionFormState())
const complete: ExtensionDraft = { ...empty, name: 'Tool', cmd: 'npx tool' }
const row = (key: string, value: string) => ({ key, value, isEdited: true })
const remote = { type: 'streamable_http', endpoint: 'https://a.example' } as const

test.each<[string, Partial<ExtensionDraft>, boolean]>([
  ['all that is needed', {}, true],
  ['a blank name', { name: ' ' }, false],
  ['an address without its type', { cmd: '', endpoint: 'https://a.example' }, false],
  ['an address', { ...remote, cmd: '' }, true],
  ['no time limit', { timeout: '' }, true],
  ['a time limit of 0', { timeout: '0' }, false],
  ['a time limit in words', { timeout: 'soon' }, false],
  ['an endless time limit', { timeout: 'Infinity' }, false],
  ['a variable without a value', { envVars: [row('K', '')] }, false],
  ['an emptied variable', { envVars: [row('', '')] }, true],
  ['a header that is not shown', { headers: [row('X', '')] }, true],
  ['a header without a value', { ...remote, headers: [row('X', '')] }, false],
])('a form with %s: %s', (_case, change, isValid) => {
  expect(isExtensionFormValid({ ...complete, ...change })).toBe(isValid)
})

test('what was typed and not added is saved when it can be, and asked about in any case', () => {
  const typed = { ...complete, newVariable: row('K', 'v'), newHeader: row('X Y', 'v'), timeout: '' }
  expect(toForm(typed)).toMatchObject({ envVars: [row('K', 'v')], headers: [], timeout: 300 })
  for (const change of [{ newHeader: row('X Y', '') }, { endpoint: 'https://a.example' }])
    expect(hasUnsavedExtensionChanges(complete, { ...complete, ...change })).toBe(true)
  expect(hasUnsavedExtensionChanges(complete, { ...complete, timeout: '300' })).toBe(false)
})
