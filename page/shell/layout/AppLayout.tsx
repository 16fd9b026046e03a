import { type ReactNode, useEffect } from 'react'
import { Outlet, useLocation } from 'react-router'
import { cn } from '../../ui/cn'
import { loadWhenIdle } from '../../ui/loadLater'
import { zIndexLayers } from '../../ui/zIndexLayers'
import { NavigationProvider } from '../navigation/NavigationProvider'
import { AqoNotificationBell } from '../notifications/AqoNotificationBell'
import { AppModeSwitch } from './AppModeSwitch'
import { Sidebar } from './Sidebar'
import { TopLeftControls } from './TopLeftControls'
import { useWindowButtons } from './useWindowButtons'

/** Screens that take the place of the sidebar too. */
const screensOfWindow = ['/settings', '/configure-providers', '/about', '/account', '/aqo-account']

interface Props {
  /** The session that holds the running live voice. */
  activeLiveVoiceSessionId?: string
  /** The open chats. The layout belongs to all features, so it is handed this one. */
  chatSessions: ReactNode
}

/** The frame around the screens of a chat window. */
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
  const fillsWindow = screensOfWindow.includes(pathname)

  return (
    <div className="flex min-h-0 flex-1 bg-background-primary">
      <div className="relative isolate flex min-w-0 flex-1 animate-[fade-in_300ms_ease-out]">
        {!fillsWindow && <TopLeftControls />}
        <Sidebar isCovered={fillsWindow} activeLiveVoiceSessionId={activeLiveVoiceSessionId} />
        <main className="relative min-w-0 flex-1 overflow-hidden">
          <Outlet />
          {/* Always at this place of the tree, so that chats go on while other screens show. */}
          <div hidden={pathname !== '/pair'} className="absolute inset-0">
            {chatSessions}
          </div>
        </main>
        <TopRightControls hasBell={fillsWindow} />
      </div>
    </div>
  )
}

/** The bell stands in the sidebar, where there is one. */
function TopRightControls({ hasBell }: { hasBell: boolean }) {
  const { pathname } = useLocation()
  const hasWindowButtons = useWindowButtons()
  return (
    <header
      data-testid="topbar-right-controls"
      data-no-titlebar-zoom="1"
      className={cn(
        'no-drag absolute flex items-center gap-2',
        hasWindowButtons ? 'top-2.5' : 'top-[9px]',
        // The team chat has a panel of its own at the right edge.
        pathname.startsWith('/colab') ? 'right-[237px]' : 'right-3',
      )}
      style={{ zIndex: zIndexLayers.HEADER }}
    >
      <AppModeSwitch />
      {hasBell && <AqoNotificationBell />}
    </header>
  )
}
