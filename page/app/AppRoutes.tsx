import { useState } from 'react'
import { Navigate, Route, Routes } from 'react-router'
import { HubHome } from '../chat/home/HubHome'
import type { LiveVoice } from '../chat/voice/live/liveVoice'
import type { ActiveSession } from '../core/chat/activeSessions'
import { OnboardingGuard } from '../providers/onboarding/OnboardingGuard'
import { ChatProvider, noChat } from '../shell/chat/ChatProvider'
import { QuickLauncher } from '../shell/launcher/QuickLauncher'
import { AppLayout } from '../shell/layout/AppLayout'
import { navigationMessages as titles } from '../shell/sidebar/messages'
import { loadLater } from '../ui/loadLater'
import { PairRouteWrapper } from './pair/PairRouteWrapper'
import { colabMessages } from './routes/messages'
import { PermissionRoute } from './routes/PermissionRoute'
import { PlainScreen } from './routes/PlainScreen'

const ChatSessions = loadLater(
  async () => (await import('../chat/session/ChatSessions')).ChatSessions,
)
const SettingsRoute = loadLater(async () => (await import('./routes/SettingsRoute')).SettingsRoute)
const ConfigureProvidersRoute = loadLater(
  async () => (await import('./routes/ConfigureProvidersRoute')).ConfigureProvidersRoute,
)

interface Props {
  activeSessions: readonly ActiveSession[]
  liveVoice: LiveVoice
}

/** Every screen of the application, one line each. Those of the layout stand below its route. */
export function AppRoutes({ activeSessions, liveVoice }: Props) {
  const [chat, setChat] = useState(noChat)
  const layout = (
    <OnboardingGuard>
      <ChatProvider chat={chat} setChat={setChat}>
        <AppLayout
          activeLiveVoiceSessionId={liveVoice.activeSessionId}
          chatSessions={
            <ChatSessions setChat={setChat} activeSessions={activeSessions} liveVoice={liveVoice} />
          }
        />
      </ChatProvider>
    </OnboardingGuard>
  )
  return (
    <Routes>
      <Route path="launcher" element={<QuickLauncher />} />
      <Route path="configure-providers" element={<ConfigureProvidersRoute />} />
      <Route path="standalone-app" element={<PlainScreen title={titles.itemApps} />} />
      <Route path="collab-calendar" element={<PlainScreen title={colabMessages.menuCalendar} />} />
      <Route path="/" element={layout}>
        <Route index element={<HubHome liveVoice={liveVoice} />} />
        <Route path="pair" element={<PairRouteWrapper activeSessions={activeSessions} />} />
        <Route path="settings" element={<SettingsRoute />} />
        <Route path="about" element={<PlainScreen title={titles.itemAbout} />} />
        <Route path="account" element={<PlainScreen title={titles.itemAccount} />} />
        <Route path="aqo-account" element={<PlainScreen title={titles.itemAccount} />} />
        <Route path="extensions" element={<PlainScreen title={titles.itemExtensions} />} />
        <Route path="apps" element={<PlainScreen title={titles.itemApps} />} />
        <Route path="wechat" element={<PlainScreen title={titles.itemWeChat} />} />
        <Route path="colab" element={<PlainScreen title={titles.itemColab} />} />
        <Route path="sessions" element={<PlainScreen title={titles.itemSessions} />} />
        <Route path="schedules" element={<PlainScreen title={titles.itemScheduler} />} />
        <Route path="recipes" element={<PlainScreen title={titles.itemRecipes} />} />
        <Route path="skills" element={<PlainScreen title={titles.itemSkills} />} />
        <Route path="tools" element={<PlainScreen title={titles.itemTools} />} />
        <Route path="permission" element={<PermissionRoute />} />
        <Route path="*" element={<Navigate to="/" replace />} />
      </Route>
    </Routes>
  )
}
