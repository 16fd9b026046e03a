import { afterEach, expect, test } from 'vitest'
import { z } from 'zod'
import { createStoredRecord } from './storedRecord'

afterEach(() => localStorage.clear())

test('beyond the limit the entry that was written least recently is dropped', () => {
  const record = createStoredRecord('numbers', z.number(), 2)
  record.set('a', 1)
  record.set('b', 2)
  record.set('a', 3)
  record.set('c', 4)
  expect(record.list()).toEqual([
    ['a', 3],
    ['c', 4],
  ])
})
