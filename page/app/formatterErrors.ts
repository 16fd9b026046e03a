import type { LocalePair } from './chooseLocale'

const warnOfFallback = ({ locale, messageLocale }: LocalePair) =>
  console.warn(`[i18n] Locale "${locale}" has no translations; falling back to "${messageLocale}".`)

/**
 * The formatter's default locale. For a text without a translation, the formatter reports an error
 * with a stack unless its locale is the default one. English has no catalogue, so an English window
 * declares its own locale, such as `en-GB`, the default.
 */
export function chooseDefaultLocale(locales: LocalePair): string {
  if (locales.messageLocale !== 'en') return 'en'
  if (locales.locale !== 'en') warnOfFallback(locales)
  return locales.locale
}

/**
 * Logs only the first missing translation when a regional locale uses the catalogue of its base
 * language: every text would report one.
 */
export function createFormatterErrorHandler(locales: LocalePair) {
  let warned = false
  return (error: { code: string }) => {
    if (error.code !== 'MISSING_TRANSLATION' || locales.locale === locales.messageLocale) {
      console.error(error)
    } else if (!warned) {
      warned = true
      warnOfFallback(locales)
    }
  }
}
