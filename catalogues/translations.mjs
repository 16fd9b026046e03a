import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const placeOf = (name) => fileURLToPath(new URL(name, import.meta.url))
const readTable = (name) => JSON.parse(readFileSync(placeOf(name), 'utf8'))

/** Sorted by code unit, so that every catalogue lists its messages in the same order. */
const sort = (table) =>
  Object.fromEntries(Object.entries(table).sort(([a], [b]) => (a < b ? -1 : a > b ? 1 : 0)))

const writeTable = (name, table) =>
  writeFileSync(placeOf(name), `${JSON.stringify(table, null, 2)}\n`)

/** The locales that there are translations for. */
export const locales = readdirSync(placeOf('.'))
  .filter((name) => /^[a-z]{2}(-[A-Z]{2})?\.json$/.test(name))
  .map((name) => name.replace('.json', ''))

export const readTranslations = (locale) => readTable(`${locale}.json`)
export const writeTranslations = (locale, texts) => writeTable(`${locale}.json`, sort(texts))

/** The ids whose text a locale shows in English, because that is how its readers know it. */
export function readKept(locale) {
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

/** What the page loads: each message once, in English where there is no translation. */
export const completeCatalogue = (english, translations) =>
  sort(
    Object.fromEntries(Object.entries(english).map(([id, text]) => [id, translations[id] ?? text])),
  )
