import type { IntlShape } from 'react-intl'

type Locale = Pick<IntlShape, 'locale'>

/** Such as "Role: partner". Chinese has a colon of its own, which brings its own space. */
export const withLabel = ({ locale }: Locale, label: string, value = ''): string =>
  `${label}${locale.startsWith('zh') ? '：' : ': '}${value}`

/** Chinese and Japanese sentences follow one another without a blank. */
export const joinSentences = ({ locale }: Locale, sentences: readonly string[]): string =>
  sentences.join(/^(zh|ja)/.test(locale) ? '' : ' ')
