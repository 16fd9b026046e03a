import { expect, test } from 'vitest'
import type { MemoryEntry } from '../../../bridge/records/files'
import { formatEntries, parseEntries } from './format'

test('a category file holds entries between blank lines, with their tags in front', () => {
  const entries = [
    { tags: ['a', 'b'], data: 'first' },
    { tags: [], data: 'second' },
  ]
  expect(parseEntries('#a b\nfirst\n\nsecond')).toEqual(entries)
  expect(formatEntries(entries)).toBe('# a b\nfirst\n\nsecond\n\n')
})

test.each<[string, MemoryEntry, string]>([
  ['two paragraphs', { tags: ['x'], data: 'one\n\n \n\ntwo' }, 'one\ntwo'],
  ['two paragraphs of Windows', { tags: [], data: 'one\r\n\r\ntwo' }, 'one\ntwo'],
  ['a heading', { tags: [], data: '# Plan\nfirst step' }, '# Plan\nfirst step'],
  ['a heading after tags', { tags: ['x'], data: '#1 priority' }, '#1 priority'],
])('%s stay one entry after a reload', (_what, entry, data) => {
  const other = { tags: [], data: 'other' }
  expect(parseEntries(formatEntries([entry, other]))).toEqual([{ ...entry, data }, other])
})

test('a single line with "#" is text, not tags', () => {
  expect(parseEntries('# remember the milk\n\n')).toEqual([
    { tags: [], data: '# remember the milk' },
  ])
})
