import { expect, test } from 'vitest'
import { closestTranslation } from './closestTranslation'

test.each([
  [undefined, 'en'],
  ['zh_HK', 'zh-TW'],
  ['zh-Hant-CN', 'zh-TW'],
  ['zh-SG', 'zh-CN'],
  ['pt-BR', 'pt'],
  ['sv', 'en'],
])('the locale %s gets the texts of %s', (locale, expected) => {
  expect(closestTranslation(locale)).toBe(expected)
})
