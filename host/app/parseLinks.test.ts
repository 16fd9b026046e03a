import { describe, expect, test } from 'vitest'
import {
  parseHoxDeepLink,
  parseRecipeDeeplink,
  parseResumeSessionId,
  redactLink,
} from './parseLinks'

describe('a recipe link', () => {
  test.each([
    [
      'qem://recipe?config=ab+c%2Fd==&topic=deep%20sea&scheduledJob=42',
      { config: 'ab+c/d==', parameters: { topic: 'deep sea' } },
    ],
    [
      'qem://bot?config=eyJ9&rate=100%&flag&note=a=b&note=c',
      { config: 'eyJ9', parameters: { rate: '100%', note: 'c' } },
    ],
    ['qem://recipe?config=eyJ9#part', { config: 'eyJ9' }],
    ['qem://bot?config=', undefined],
    ['qem://recipe?topic=sea', undefined],
    ['qem://recipe?config=a+b%E0%A4%A', undefined],
  ])('%s', (link, expected) => {
    expect(parseRecipeDeeplink(link)).toEqual(expected)
  })
})

const hoxLink = (url: string, more = '') => `qem://hox?url=${encodeURIComponent(url)}${more}`

test.each([
  [hoxLink('https://site.test:8443/', '&v=7'), { siteUrl: 'https://site.test:8443', version: 7 }],
  [hoxLink(' http://10.0.0.2 ', '&v=abc'), { siteUrl: 'http://10.0.0.2', version: 3 }],
  [hoxLink('https://site.test', '&v=0'), { siteUrl: 'https://site.test', version: 3 }],
  [hoxLink('https://site.test/qem'), undefined],
  [hoxLink('https://ann@site.test'), undefined],
  [hoxLink('https://site.test?a=1'), undefined],
  [hoxLink('https://site.test/#a'), undefined],
  [hoxLink('ftp://site.test'), undefined],
  ['qem://hox', undefined],
])('the site in the link %s', (link, expected) => {
  expect(parseHoxDeepLink(link)).toEqual(expected)
})

test.each([
  ['qem://resume/20260101_7', '20260101_7'],
  ['qem://resume/a%20b', 'a b'],
  ['qem://resume/', undefined],
  ['qem://resume/%E0%A4%A', undefined],
])('the session in the link %s', (link, expected) => {
  expect(parseResumeSessionId(new URL(link))).toBe(expected)
})

test('the values in a link are hidden in the log', () => {
  expect(redactLink('qem://new-session?prompt=my secret&x=a=b')).toBe(
    'qem://new-session?prompt=REDACTED&x=REDACTED',
  )
})
