import type { IntlShape } from 'react-intl'

type Locale = Pick<IntlShape, 'locale'>

/** Joins a label and its value, as in "Role: partner". The wide Chinese colon needs no blank. */
export const withLabel = ({ locale }: Locale, label: string, value = ''): string =>
  `${label}${locale.startsWith('zh') ? '：' : ': '}${value}`

/** Joins sentences with blanks, except in Chinese and Japanese. */
export const joinSentences = ({ locale }: Locale, sentences: readonly string[]): string =>
  sentences.join(/^(zh|ja)/.test(locale) ? '' : ' ')
