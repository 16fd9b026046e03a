import { expect, test } from 'vitest'
import { languages } from '../bridge/settings'
import { readEnglishTexts } from './englishTexts.mjs'
import { findFaults } from './findFaults.mjs'
import { completeCatalogue, findMissing, locales, readTranslations } from './translations.mjs'

const english = readEnglishTexts()

test('there is a catalogue for each language of the settings', () => {
  expect(['system', 'en', ...locales].sort()).toEqual([...languages].sort())
})

test.each(locales)('the catalogue %s is complete, and its texts can be shown', (locale) => {
  const translations = readTranslations(locale)
  expect(findMissing(locale, english)).toEqual([])
  expect(Object.keys(translations).filter((id) => !Object.hasOwn(english, id))).toEqual([])
  const faults = Object.entries(translations).flatMap(([id, text]) =>
    findFaults(locale, english[id] ?? '', text).map((fault) => `${id} ${fault}`),
  )
  expect(faults).toEqual([])
})

test('a catalogue shows English where there is no translation', () => {
  const texts = completeCatalogue({ 'b.two': 'Two', 'B.one': 'One' }, { 'b.two': 'Zwei' })
  expect(JSON.stringify(texts)).toBe('{"B.one":"One","b.two":"Zwei"}')
})

test.each([
  ['de', '{name} fehlt', []],
  ['de', "Im Ordner d'{name}", [expect.stringContaining('lacks {name} (an apostrophe')]],
  ['de', '{nom} fehlt', ['lacks {name}', "has {nom}, which the English text hasn't"]],
  ['de', '{name}  fehlt', ['has a blank too many']],
  ['de', '{name fehlt', [expect.stringContaining("can't be read")]],
  ['ru', '{name,plural,one{#} other{#}}', ['has a plural without many, few']],
  ['ja', '{name,plural,other{#}}', []],
])('in %s "%s" has the faults %j', (locale, text, faults) => {
  expect(findFaults(locale, '{name} is missing', text)).toEqual(faults)
})
