import { type ReactNode, useEffect } from 'react'
import { Outlet, useLocation } from 'react-router'
import { cn } from '../../ui/cn'
import { loadWhenIdle } from '../../ui/loadLater'
import { zIndexLayers } from '../../ui/zIndexLayers'
import { AqoNotificationBell } from '../notifications/AqoNotificationBell'
import { NavigationProvider } from '../sidebar/NavigationProvider'
import { Sidebar } from '../sidebar/Sidebar'
import { AppModeSwitch } from './AppModeSwitch'
import { TopLeftControls } from './TopLeftControls'
import { useWindowButtons } from './useWindowButtons'
import { coversWindow } from './wholeWindowScreens'

interface Props {
  /** The session in which live voice is running. */
  activeLiveVoiceSessionId?: string
  /** The open chats, passed in because the shell can't import features. */
  chatSessions: ReactNode
}

/** The layout of a chat window: sidebar, current screen and top controls. */
export function AppLayout(props: Props) {
  useEffect(loadWhenIdle, [])
  return (
    <NavigationProvider>
      <AppLayoutContent {...props} />
    </NavigationProvider>
  )
}

function AppLayoutContent({ activeLiveVoiceSessionId, chatSessions }: Props) {
  const { pathname } = useLocation()
  const fillsWindow = coversWindow(pathname)

  return (
    <div className="flex min-h-0 flex-1 bg-background-primary">
      <div className="relative isolate flex min-w-0 flex-1 animate-[fade-in_300ms_ease-out]">
        {!fillsWindow && <TopLeftControls />}
        <Sidebar isCovered={fillsWindow} activeLiveVoiceSessionId={activeLiveVoiceSessionId} />
        <main className="relative min-w-0 flex-1 overflow-hidden">
          <Outlet />
          {/* Always rendered, so that chats keep their state while another screen shows. */}
          <div hidden={pathname !== '/pair'} className="absolute inset-0">
            {chatSessions}
          </div>
        </main>
        <TopRightControls hasBell={fillsWindow} />
      </div>
    </div>
  )
}

/** The bell only shows here while the sidebar, which has its own, is covered. */
function TopRightControls({ hasBell }: { hasBell: boolean }) {
  const hasWindowButtons = useWindowButtons()
  return (
    <header
      data-testid="topbar-right-controls"
      data-no-titlebar-zoom="1"
      className={cn(
        'no-drag absolute flex items-center gap-2',
        hasWindowButtons ? 'top-2.5' : 'top-[9px]',
        // Leaves room for the team chat's own panel at the right edge. A `main:has()` would make the
        // browser restyle all messages on each key.
        'right-[calc(anchor(--team-chat-rail_left,0px)+0.75rem)]',
      )}
      style={{ zIndex: zIndexLayers.HEADER }}
    >
      <AppModeSwitch />
      {hasBell && <AqoNotificationBell />}
    </header>
  )
}
