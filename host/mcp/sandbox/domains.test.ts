import { expect, test } from 'vitest'
import { normalizeCspSource, normalizeDomains } from './domains'

test.each([
  ['HTTPS://API.Example.com/v1?key=1', 'https://api.example.com'],
  [' wss://live.example.com:443 ', 'wss://live.example.com:443'],
  ['*.example.com', '*.example.com'],
  ['localhost:8080', 'localhost:8080'],
  ['http://[::1]:8080/', 'http://[::1]:8080'],
  ['example.com/path', undefined],
  ['a b.com', undefined],
  ["https://a.com;script-src 'unsafe-eval'", undefined],
  ['https://a.com/;object-src', undefined],
  ['ftp://a.com', undefined],
  ['https://user@a.com', undefined],
  ['a.com:65536', undefined],
  ['-a.com', undefined],
  ['*', undefined],
  ['https://*', undefined],
  ["'unsafe-eval'", undefined],
  ['data:', undefined],
])('the entry %j becomes the source %j', (entry, source) => {
  expect(normalizeCspSource(entry)).toBe(source)
})

test('a list is limited to its first 32 texts; anything but a list is empty', () => {
  const entries = Array.from({ length: 40 }, (_, number) => `s${number}.test`)
  const declared: object = { connectDomains: [7, ...entries], frameDomains: 'a.test' }
  expect(normalizeDomains(declared)).toMatchObject({
    connectDomains: entries.slice(0, 32),
    frameDomains: [],
    scriptDomains: [],
  })
})
