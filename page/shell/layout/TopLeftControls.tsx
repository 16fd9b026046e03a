import { PanelLeft } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useLocation } from 'react-router'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { zIndexLayers } from '../../ui/zIndexLayers'
import { useNavigationContext } from '../sidebar/NavigationProvider'
import { appLayoutMessages as messages } from './messages'
import { useWindowButtons } from './useWindowButtons'

export function TopLeftControls() {
  const { formatMessage } = useIntl()
  const { pathname } = useLocation()
  const { isNavExpanded, setIsNavExpanded } = useNavigationContext()
  const hasWindowButtons = useWindowButtons()
  const toggleLabel = formatMessage(
    isNavExpanded ? messages.collapseNavigation : messages.openNavigation,
  )
  const railLabel = formatMessage(messages.toggleRail)
  return (
    <div
      className={cn(
        'no-drag absolute ml-1.5 flex gap-1',
        hasWindowButtons ? 'top-3.5 left-24' : 'top-[11px] left-4',
      )}
      style={{ zIndex: zIndexLayers.HEADER }}
    >
      <Button
        variant="ghost"
        size="sm"
        aria-expanded={isNavExpanded}
        aria-label={toggleLabel}
        title={toggleLabel}
        onClick={() => setIsNavExpanded(!isNavExpanded)}
      >
        <PanelLeft className="size-4" />
      </Button>
      {pathname.startsWith('/colab') && (
        <Button
          variant="ghost"
          size="sm"
          data-testid="colab-rail-toggle"
          aria-label={railLabel}
          title={railLabel}
          onClick={() => dispatchAppEvent(AppEvents.TOGGLE_TEAM_CHAT_RAIL)}
        >
          <PanelLeft className="size-4 rotate-180" />
        </Button>
      )}
    </div>
  )
}
