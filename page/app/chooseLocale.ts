import { languages } from '../../bridge/settings'

const catalogues: readonly string[] = languages.filter((language) => language !== 'system')

export interface LocalePair {
  /** Used for plural rules, numbers and dates. */
  locale: string
  /** Names the message catalogue. */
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

/** The script decides which Chinese catalogue is used, whatever the region. */
const chineseScripts: Record<string, string> = { Hans: 'zh-CN', Hant: 'zh-TW' }

/**
 * Picks the first wanted language that has a catalogue of its own or for its base language. `zh-HK`
 * has neither, so the next language is tried. The host knows only one language and takes the
 * closest texts instead: `host/settings/closestTranslation.ts`.
 */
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
