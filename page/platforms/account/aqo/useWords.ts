import { useIntl } from 'react-intl'

/** The platform's texts for its partners exist in these two languages only. */
export interface Words {
  en: string
  zh: string
}

export function useWords(): (words: Words) => string {
  const { locale } = useIntl()
  return ({ en, zh }) => (locale.startsWith('zh') ? zh : en)
}
