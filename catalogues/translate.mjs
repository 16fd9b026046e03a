// `npm run translate` tells how many texts each language lacks.
// `npm run translate -- de` prints the next texts to translate, one per line: `id = English text`.
// `npm run translate -- de FILE` imports such lines with German texts. A text that is the same in
// both languages is written as `id = =`.
import { readFileSync } from 'node:fs'
import { readEnglishTexts } from './englishTexts.mjs'
import { findFaults } from './findFaults.mjs'
import {
  findMissing,
  keepInEnglish,
  locales,
  readTranslations,
  writeTranslations,
} from './translations.mjs'

const batchSize = 250

function* readLines(file) {
  for (const line of readFileSync(file, 'utf8').split('\n')) {
    const [, id, text] = line.match(/^\s*(\S+) = ?(.*?)\s*$/) ?? []
    if (id) yield { id, text }
    else if (line.trim()) yield { id: line.trim(), fault: 'is no line of the form `id = text`' }
  }
}

function importLines(locale, file, english) {
  const translations = readTranslations(locale)
  const kept = []
  let imported = 0
  for (const { id, text, fault } of readLines(file)) {
    const isKnown = Object.hasOwn(english, id)
    const faults = []
    if (fault) faults.push(fault)
    else if (!isKnown) faults.push('is no id of a message')
    else if (text === english[id]) faults.push('is still English: write `=` if that is right')
    else if (text !== '=') faults.push(...findFaults(locale, english[id], text))

    if (faults.length > 0) {
      console.log(`✗ ${id}: ${faults.join('; ')}`)
      process.exitCode = 1
      continue
    }
    imported += 1
    if (text === '=') {
      kept.push(id)
      delete translations[id]
    } else {
      translations[id] = text
    }
  }
  writeTranslations(locale, translations)
  keepInEnglish(locale, kept)
  console.log(`${imported} texts imported.`)
}

const [locale, file] = process.argv.slice(2)
const english = readEnglishTexts()
if (!locale) {
  for (const each of locales) console.log(`${each}: ${findMissing(each, english).length} missing`)
} else if (!locales.includes(locale)) {
  console.error(`There is no catalogue for "${locale}". There are: ${locales.join(', ')}`)
  process.exitCode = 1
} else {
  if (file) importLines(locale, file, english)
  const missing = findMissing(locale, english)
  if (!file) for (const id of missing.slice(0, batchSize)) console.log(`${id} = ${english[id]}`)
  console.error(`${missing.length} texts are missing in ${locale}.`)
}
