import { type Language, languages } from '../../bridge/settings'

/** Languages in which the application's texts exist. */
export type TextLocale = Exclude<Language, 'system'>

/**
 * Chooses the closest available language for a locale, else English. `zh-HK` gets the texts for
 * Taiwan here. Pages try the user's next language instead: `page/app/chooseLocale.ts`.
 */
export function closestTranslation(locale = 'en'): TextLocale {
  const tag = locale.replaceAll('_', '-')
  if (hasTexts(tag)) return tag
  const lowerCase = tag.toLowerCase()
  if (/^zh-(hant|tw|hk|mo)\b/.test(lowerCase)) return 'zh-TW'
  if (/^zh\b/.test(lowerCase)) return 'zh-CN'
  const language = lowerCase.split('-')[0] ?? ''
  return hasTexts(language) ? language : 'en'
}

const hasTexts = (tag: string): tag is TextLocale =>
  tag !== 'system' && languages.some((language) => language === tag)
