import { expect, test } from 'vitest'
import { formatDuration, formatTokenCount, formatTokenRate } from './usageFormats'

test.each([
  [formatTokenCount, { 999: '999', 1000: '1k', 1234: '1.2k', 12345: '12k', 1500000: '1.5M' }],
  [formatDuration, { 850: '850ms', 1200: '1.2s', 3000: '3s', 59999: '60s', 125000: '2m 5s' }],
  [formatTokenRate, { 123.4: '123', 45.67: '45.7', 8.5: '8.50' }],
])('%o abbreviates numbers', (format, expected) => {
  const figures = Object.keys(expected).map(Number)
  expect(figures.map(format)).toEqual(Object.values(expected))
})
