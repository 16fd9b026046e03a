import { mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { readEnglishTexts } from './englishTexts.mjs'
import { completeCatalogue, locales, readTranslations } from './translations.mjs'

const compiled = fileURLToPath(new URL('compiled', import.meta.url))

/** Writes the catalogues that pages load. */
export function compileCatalogues() {
  const english = readEnglishTexts({ skipsFaultyFiles: true })
  mkdirSync(compiled, { recursive: true })
  for (const locale of ['en', ...locales]) {
    const translations = locale === 'en' ? {} : readTranslations(locale)
    const file = join(compiled, `${locale}.json`)
    // Renamed into place when complete, since another build may be reading the old file.
    const unfinished = `${file}.${process.pid}`
    writeFileSync(unfinished, JSON.stringify(completeCatalogue(english, translations)))
    renameSync(unfinished, file)
  }
}
