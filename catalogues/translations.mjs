import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const pathOf = (name) => fileURLToPath(new URL(name, import.meta.url))
const readTable = (name) => JSON.parse(readFileSync(pathOf(name), 'utf8'))

/** Sorts by code unit, so that every catalogue lists its messages in the same order. */
const sort = (table) =>
  Object.fromEntries(Object.entries(table).sort(([a], [b]) => (a < b ? -1 : a > b ? 1 : 0)))

const writeTable = (name, table) =>
  writeFileSync(pathOf(name), `${JSON.stringify(table, null, 2)}\n`)

/** Locales with a translated catalogue. */
export const locales = readdirSync(pathOf('.'))
  .filter((name) => /^[a-z]{2}(-[A-Z]{2})?\.json$/.test(name))
  .map((name) => name.replace('.json', ''))

export const readTranslations = (locale) => readTable(`${locale}.json`)
export const writeTranslations = (locale, texts) => writeTable(`${locale}.json`, sort(texts))

/** Ids of the messages that a locale keeps in English, because its readers know the term. */
function readKept(locale) {
  const { allButChinese, [locale]: own = [] } = readTable('keptInEnglish.json')
  return new Set(locale.startsWith('zh') ? own : [...allButChinese, ...own])
}

export function keepInEnglish(locale, ids) {
  const kept = readTable('keptInEnglish.json')
  kept[locale] = [...new Set([...(kept[locale] ?? []), ...ids])].sort()
  writeTable('keptInEnglish.json', kept)
}

export function findMissing(locale, english) {
  const translated = readTranslations(locale)
  const kept = readKept(locale)
  return Object.keys(sort(english)).filter((id) => !kept.has(id) && !Object.hasOwn(translated, id))
}

/** Builds the catalogue that the page loads. Untranslated messages fall back on English. */
export const completeCatalogue = (english, translations) =>
  sort(
    Object.fromEntries(Object.entries(english).map(([id, text]) => [id, translations[id] ?? text])),
  )
