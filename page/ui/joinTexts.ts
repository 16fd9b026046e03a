import type { IntlShape } from 'react-intl'

type Locale = Pick<IntlShape, 'locale'>

/** Joins a label and its value, as in "Role: partner". The wide Chinese colon needs no blank. */
export const withLabel = ({ locale }: Locale, label: string, value = ''): string =>
  `${label}${locale.startsWith('zh') ? '：' : ': '}${value}`

/** Joins sentences with blanks. The wide full stop of Chinese and Japanese needs none. */
export const joinSentences = (sentences: readonly string[]): string =>
  sentences.join(' ').replaceAll('。 ', '。')
