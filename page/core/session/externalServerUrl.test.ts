import { expect, test } from 'vitest'
import { normalizeExternalServerUrl } from './externalServerUrl'

test.each([
  [' host.example:3000/qem/ ', 'http://host.example:3000'],
  ['https://host.example/desk', 'https://host.example'],
  ['HTTPS://host.example/site/QEM//', 'https://host.example/site'],
  ['https://host.example/desktop?x=1', 'https://host.example/desktop'],
  ['host name', undefined],
  ['  ', undefined],
])('%j is %j', (text, url) => {
  expect(normalizeExternalServerUrl(text)).toBe(url)
})
