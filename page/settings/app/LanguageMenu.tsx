import { type MessageDescriptor, useIntl } from 'react-intl'
import { useSearchParams } from 'react-router'
import { type Language, languages } from '../../../bridge/settings'
import { useSetting } from '../../core/settings/useSetting'
import { ChoiceMenu } from '../ChoiceMenu'
import { useChoice } from '../useChoice'
import { languageMessages as messages } from './messages'

const labels: Record<Language, MessageDescriptor> = {
  system: messages.languageSystemDefault,
  en: messages.languageEnglish,
  es: messages.languageSpanish,
  fr: messages.languageFrench,
  de: messages.languageGerman,
  it: messages.languageItalian,
  pt: messages.languagePortuguese,
  id: messages.languageIndonesian,
  ms: messages.languageMalay,
  vi: messages.languageVietnamese,
  hi: messages.languageHindi,
  ja: messages.languageJapanese,
  ko: messages.languageKorean,
  ru: messages.languageRussian,
  tr: messages.languageTurkish,
  'zh-CN': messages.languageZhCN,
  'zh-TW': messages.languageZhTW,
}

const scrollToMenu = (menu: HTMLElement | null) => menu?.scrollIntoView({ block: 'center' })

/** Changes the language, which reloads this window. Other windows change when they are reloaded. */
export function LanguageMenu() {
  const { formatMessage } = useIntl()
  const name = formatMessage(messages.languageTitle)
  const [query, setQuery] = useSearchParams()
  const [current, choose] = useChoice(
    name,
    useSetting('language') ?? 'system',
    async (language: Language) => {
      await hostBridge.setSetting('language', language)
      // The reloaded window opens the settings at this menu again.
      setQuery({ section: 'language' }, { replace: true })
      hostBridge.reloadApp()
    },
  )
  return (
    <div ref={query.get('section') === 'language' ? scrollToMenu : undefined}>
      <ChoiceMenu
        name={name}
        options={languages.map((value) => ({ value, label: formatMessage(labels[value]) }))}
        value={current}
        fallback={formatMessage(labels.system)}
        onChoose={choose}
      />
    </div>
  )
}
