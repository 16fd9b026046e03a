import type { LocalePair } from './locale'

/** A region served by its base language misses every text alike, so that is said only once. */
export function createFormatterErrorHandler({ locale, messageLocale }: LocalePair) {
  let warned = false
  return (error: { code: string }) => {
    if (error.code !== 'MISSING_TRANSLATION' || locale === messageLocale) {
      console.error(error)
    } else if (!warned) {
      warned = true
      console.warn(
        `[i18n] Locale "${locale}" has no translations; falling back to "${messageLocale}".`,
      )
    }
  }
}
