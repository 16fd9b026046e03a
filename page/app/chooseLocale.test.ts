import { expect, test } from 'vitest'
import { chooseLocale } from './chooseLocale'

test.each([
  { wanted: ['de', 'ja'], locale: 'de', messageLocale: 'de', why: 'the setting goes first' },
  { wanted: ['en-US'], locale: 'en-US', messageLocale: 'en', why: 'a region of a known language' },
  { wanted: ['pt_BR'], locale: 'pt-BR', messageLocale: 'pt', why: 'an underscore as separator' },
  { wanted: ['xx', 'fr-CA'], locale: 'fr-CA', messageLocale: 'fr', why: 'an unknown language' },
  { wanted: ['zh-Hans-CN'], locale: 'zh-CN', messageLocale: 'zh-CN', why: 'a script subtag' },
  { wanted: ['zh-Hant-HK'], locale: 'zh-Hant-HK', messageLocale: 'zh-TW', why: 'its script' },
  { wanted: ['zh_Hans_SG'], locale: 'zh-Hans-SG', messageLocale: 'zh-CN', why: 'its script' },
  { wanted: ['zh_TW'], locale: 'zh-TW', messageLocale: 'zh-TW', why: 'a catalogue of a region' },
  { wanted: ['zh', 'ja-JP'], locale: 'ja-JP', messageLocale: 'ja', why: 'no Chinese by guess' },
  { wanted: ['zh-HK'], locale: 'en', messageLocale: 'en', why: 'nor for another region' },
  { wanted: ['en_US.UTF-8'], locale: 'en', messageLocale: 'en', why: 'no language tag at all' },
  { wanted: ['C', ''], locale: 'en', messageLocale: 'en', why: 'nothing to go by' },
])('$wanted gives $locale with $messageLocale: $why', ({ wanted, locale, messageLocale }) => {
  expect(chooseLocale(wanted)).toEqual({ locale, messageLocale })
})
