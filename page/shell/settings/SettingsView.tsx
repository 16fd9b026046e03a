import { AppWindow, Bot, Keyboard, MessageSquare } from 'lucide-react'
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { ScrollArea } from '../../ui/ScrollArea'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../ui/Tabs'
import { BackButton } from '../navigation/BackButton'
import { useNavigationContext } from '../navigation/NavigationProvider'
import type { ViewOptions } from '../navigation/viewNavigator'
import { settingsViewMessages as messages } from './messages'

const tabs = [
  { id: 'models', icon: Bot, label: messages.tabModels, sections: ['models', 'local-inference'] },
  {
    id: 'chat',
    icon: MessageSquare,
    label: messages.tabChat,
    sections: ['modes', 'styles', 'tools', 'prompts', 'chat'],
  },
  { id: 'keyboard', icon: Keyboard, label: messages.tabKeyboard, sections: ['keyboard'] },
  {
    id: 'app',
    icon: AppWindow,
    label: messages.tabApp,
    sections: ['sharing', 'agent', 'auth', 'app'],
  },
] as const

export type SettingsTab = (typeof tabs)[number]['id']

const findTab = (wanted = '') =>
  tabs.find(({ sections }) => sections.some((section) => section === wanted))?.id

interface Props {
  onClose: () => void
  viewOptions: Pick<ViewOptions, 'section'>
  /** What the features have to set, tab by tab. */
  contents: Partial<Record<SettingsTab, ReactNode>>
}

/** The frame of the settings: it takes the place of the sidebar and everything beside it. */
export function SettingsView({ onClose, viewOptions: { section }, contents }: Props) {
  const { formatMessage } = useIntl()
  const { navWidth } = useNavigationContext()
  const [tab, setTab] = useState<string>(findTab(section) ?? 'models')
  const [shownSection, setShownSection] = useState(section)
  if (section !== shownSection) {
    setShownSection(section)
    setTab(findTab(section) ?? tab)
  }

  const onEscape = useEffectEvent(onClose)
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return
      event.preventDefault()
      onEscape()
    }
    document.addEventListener('keydown', onKeyDown)
    return () => document.removeEventListener('keydown', onKeyDown)
  }, [])

  return (
    <Tabs
      orientation="vertical"
      value={tab}
      onValueChange={setTab}
      className="absolute inset-0 flex animate-[fade-in_200ms_ease-out] bg-background-primary"
    >
      <div className="shrink-0 p-2" style={{ width: navWidth }}>
        <div className="flex h-full flex-col gap-1 rounded-xl border border-border-primary px-2">
          <div className="no-drag h-12 shrink-0" />
          <BackButton variant="ghost" className="w-full justify-start px-3" onClick={onClose} />
          <TabsList aria-label={formatMessage(messages.title)}>
            {tabs.map(({ id, icon: Icon, label }) => (
              <TabsTrigger
                key={id}
                value={id}
                data-testid={`settings-${id}-tab`}
                className="justify-start"
              >
                <Icon />
                {formatMessage(label)}
              </TabsTrigger>
            ))}
          </TabsList>
        </div>
      </div>
      {tabs.map(({ id, label }) => (
        <TabsContent key={id} value={id} className="flex min-w-0 flex-1 flex-col pt-14">
          <div className="mx-auto w-full max-w-3xl px-8 pb-6">
            <h1 className="font-medium text-3xl">{formatMessage(label)}</h1>
          </div>
          <ScrollArea className="min-h-0 flex-1">
            <div className="mx-auto w-full max-w-3xl px-8 pb-16">{contents[id]}</div>
          </ScrollArea>
        </TabsContent>
      ))}
    </Tabs>
  )
}
