import { languages } from '../../bridge/settings'

const catalogues: readonly string[] = languages.filter((language) => language !== 'system')

export interface LocalePair {
  /** For plural rules, numbers and dates. */
  locale: string
  /** The catalogue with the texts. */
  messageLocale: string
}

function canonical(tag: string) {
  try {
    return Intl.getCanonicalLocales(tag)[0]
  } catch {
    return undefined
  }
}

const withoutScript = (tag: string) => tag.replace(/^([a-z]+)-[A-Z][a-z]{3}(?=-|$)/, '$1')

/** Chinese is read by its script, whatever the region. Without either nobody can tell. */
const chineseScripts: Record<string, string> = { Hans: 'zh-CN', Hant: 'zh-TW' }

/** The first wanted language that there is a catalogue for, if need be that of its base language. */
export function chooseLocale(wanted: readonly string[]): LocalePair {
  for (const candidate of wanted) {
    const written = candidate.replaceAll('_', '-')
    const tag = canonical(written)
    const exact = tag && withoutScript(tag)
    if (exact && catalogues.includes(exact)) return { locale: exact, messageLocale: exact }

    const [, script = ''] = tag?.match(/^zh-([A-Z][a-z]{3})(?=-|$)/) ?? []
    const chinese = chineseScripts[script]
    if (tag && chinese) return { locale: tag, messageLocale: chinese }

    const base = written.replace(/-.*/, '').toLowerCase()
    if (catalogues.includes(base)) return { locale: tag ?? base, messageLocale: base }
  }
  return { locale: 'en', messageLocale: 'en' }
}

export const resolveLocale = () =>
  chooseLocale([appConfig.get('QEM_LOCALE') ?? '', ...navigator.languages])
