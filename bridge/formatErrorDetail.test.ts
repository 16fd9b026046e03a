import { expect, test } from 'vitest'
import { formatErrorDetail } from './formatErrorDetail'

test('the details of an error that refers to itself can be written too', () => {
  const circular: Record<string, unknown> = {}
  circular.self = circular
  expect(formatErrorDetail(circular)).toBe('[object Object]')
  expect(formatErrorDetail({ code: 1 })).toBe('{\n  "code": 1\n}')
})
