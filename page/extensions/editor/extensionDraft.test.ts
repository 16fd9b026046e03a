import { expect, test } from 'vitest'
import { defaultExtensionFormState } from '../../core/extensions/extensionForm'
import { type ExtensionDraft, toDraft, toForm } from './extensionDraft'
import { hasUnsavedExtensionChanges } from './hasUnsavedExtensionChanges'
import { isExtensionFormValid } from './isExtensionFormValid'

const empty = toDraft(defaultExtensionFormState())
const complete: ExtensionDraft = { ...empty, name: 'Tool', cmd: 'npx tool' }
const row = (key: string, value: string) => ({ key, value, isEdited: true })
const remote = { type: 'streamable_http', endpoint: 'https://a.example' } as const

test.each<[string, Partial<ExtensionDraft>, boolean]>([
  ['all required fields', {}, true],
  ['a blank name', { name: ' ' }, false],
  ['an address but the wrong type', { cmd: '', endpoint: 'https://a.example' }, false],
  ['an address', { ...remote, cmd: '' }, true],
  ['no time limit', { timeout: '' }, true],
  ['a time limit of 0', { timeout: '0' }, false],
  ['a time limit that is no number', { timeout: 'soon' }, false],
  ['an infinite time limit', { timeout: 'Infinity' }, false],
  ['a variable without a value', { envVars: [row('K', '')] }, false],
  ['an empty variable', { envVars: [row('', '')] }, true],
  ['a header that is not shown', { headers: [row('X', '')] }, true],
  ['a header without a value', { ...remote, headers: [row('X', '')] }, false],
])('a form with %s is valid: %s', (_case, change, isValid) => {
  expect(isExtensionFormValid({ ...complete, ...change })).toBe(isValid)
})

test('typed rows that were not added are saved if valid, and always count as unsaved changes', () => {
  const typed = {
    ...complete,
    newVariable: row('K', 'v '),
    newHeader: row('X Y', 'v'),
    timeout: '',
  }
  expect(toForm(typed)).toMatchObject({ envVars: [row('K', 'v')], headers: [], timeout: 300 })
  for (const change of [{ newHeader: row('X Y', '') }, { endpoint: 'https://a.example' }])
    expect(hasUnsavedExtensionChanges(complete, { ...complete, ...change })).toBe(true)
  expect(hasUnsavedExtensionChanges(complete, { ...complete, timeout: '300' })).toBe(false)
})
