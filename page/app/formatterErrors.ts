import type { LocalePair } from './locale'

const warnOfFallback = ({ locale, messageLocale }: LocalePair) =>
  console.warn(`[i18n] Locale "${locale}" has no translations; falling back to "${messageLocale}".`)

/**
 * The locale of the texts that stand in the code. A formatter takes each text that it has no
 * translation for as an error, with a stack, unless its own locale is the default one. So English
 * texts are declared to be in the very English of the window, and what there is to say is said now.
 */
export function chooseDefaultLocale(locales: LocalePair): string {
  if (locales.messageLocale !== 'en') return 'en'
  if (locales.locale !== 'en') warnOfFallback(locales)
  return locales.locale
}

/** A region served by its base language misses every text alike, so that is said only once. */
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
