import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { type Language, languages } from '../../../bridge/settings'
import { useSetting } from '../../core/useSetting'
import { Button } from '../../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '../../ui/DropdownMenu'
import { useSave } from '../useSave'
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

/** A new language shows once the window has loaded anew. Other windows keep theirs until they do. */
export function LanguageMenu() {
  const { formatMessage } = useIntl()
  const save = useSave()
  const stored = useSetting('language') ?? 'system'
  const [chosen, setChosen] = useState<Language>()
  const current = chosen ?? stored
  const known = languages.find((language) => language === current)

  async function choose(value: string) {
    const language = languages.find((candidate) => candidate === value)
    if (!language || language === current) return
    setChosen(language)
    const name = formatMessage(messages.languageTitle)
    if (await save(name, () => hostBridge.setSetting('language', language))) hostBridge.reloadApp()
    else setChosen(undefined)
  }

  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button
          variant="outline"
          aria-label={`${formatMessage(messages.languageTitle)}: ${formatMessage(labels[known ?? 'system'])}`}
          className="w-full max-w-[260px] justify-between"
        >
          {formatMessage(labels[known ?? 'system'])}
          <ChevronDown />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        align="start"
        collisionPadding={8}
        className="thin-scrollbar w-(--radix-dropdown-menu-trigger-width)"
      >
        <DropdownMenuRadioGroup value={current} onValueChange={choose}>
          {Object.entries(labels).map(([language, label]) => (
            <DropdownMenuRadioItem key={language} value={language}>
              {formatMessage(label)}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
