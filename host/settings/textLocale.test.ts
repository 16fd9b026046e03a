import { expect, test } from 'vitest'
import { textLocale } from './textLocale'

test.each([
  [undefined, 'en'],
  ['zh_HK', 'zh-TW'],
  ['zh-Hant-CN', 'zh-TW'],
  ['zh-SG', 'zh-CN'],
  ['pt-BR', 'pt'],
  ['sv', 'en'],
])('somebody with the locale %s reads %s', (locale, expected) => {
  expect(textLocale(locale)).toBe(expected)
})
