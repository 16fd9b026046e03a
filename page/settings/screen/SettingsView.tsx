import { AppWindow, Bot, Keyboard, MessageSquare } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useIntl } from 'react-intl'
import { ScreenColumn, ScreenContent, wholeWindow } from '../../shell/layout/wholeWindowScreens'
import type { ViewOptions } from '../../shell/navigation/viewNavigator'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../ui/Tabs'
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
    sections: ['sharing', 'agent', 'auth', 'app', 'language'],
  },
] as const

type SettingsTab = (typeof tabs)[number]['id']

const findTab = (wanted = '') =>
  tabs.find(({ sections }) => sections.some((section) => section === wanted))?.id

interface Props {
  onClose: () => void
  viewOptions: Pick<ViewOptions, 'section'>
  /** Contents of the tabs, which several features provide. */
  contents: Partial<Record<SettingsTab, ReactNode>>
}

/** The settings screen with its tabs. It covers the whole window, including the sidebar. */
export function SettingsView({ onClose, viewOptions: { section }, contents }: Props) {
  const { formatMessage } = useIntl()
  const [tab, setTab] = useState<string>(findTab(section) ?? 'models')
  const [shownSection, setShownSection] = useState(section)
  if (section !== shownSection) {
    setShownSection(section)
    setTab(findTab(section) ?? tab)
  }

  return (
    <Tabs orientation="vertical" value={tab} onValueChange={setTab} className={wholeWindow}>
      <ScreenColumn onClose={onClose}>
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
      </ScreenColumn>
      {tabs.map(({ id, label }) => (
        <TabsContent key={id} value={id} className="min-w-0 flex-1">
          <ScreenContent title={formatMessage(label)}>{contents[id]}</ScreenContent>
        </TabsContent>
      ))}
    </Tabs>
  )
}
