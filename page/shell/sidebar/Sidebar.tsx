import { type KeyboardEvent, type PointerEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { navigationPanelMessages } from './messages'
import { NavigationPanel } from './NavigationPanel'
import { useNavigationContext } from './NavigationProvider'
import { maxSidebarWidth, minSidebarWidth } from './sidebarWidth'
import { spring } from './spring'

const keyStep = 16

interface Props {
  /** The session in which live voice is running. */
  activeLiveVoiceSessionId?: string
  /** Whether another screen covers the sidebar. */
  isCovered: boolean
}

/** The navigation panel with a drag handle at its right edge, which changes its width. */
export function Sidebar({ activeLiveVoiceSessionId, isCovered }: Props) {
  const { formatMessage } = useIntl()
  const { isNavExpanded, navWidth, setNavWidth } = useNavigationContext()
  const [drag, setDrag] = useState<{ x: number; width: number }>()

  function onPointerDown(event: PointerEvent) {
    event.preventDefault()
    event.currentTarget.setPointerCapture(event.pointerId)
    setDrag({ x: event.clientX, width: navWidth })
  }
  function onKeyDown({ key }: KeyboardEvent) {
    if (key === 'ArrowLeft') setNavWidth(navWidth - keyStep)
    if (key === 'ArrowRight') setNavWidth(navWidth + keyStep)
  }

  return (
    <div
      hidden={isCovered}
      className="relative shrink-0 overflow-hidden"
      style={{
        width: isNavExpanded ? navWidth : 0,
        transition: drag ? undefined : `width ${spring}`,
      }}
    >
      <div className="h-full p-2" style={{ width: navWidth }}>
        <div className="h-full overflow-hidden rounded-xl border border-border-primary">
          <NavigationPanel
            isCovered={isCovered}
            activeLiveVoiceSessionId={activeLiveVoiceSessionId}
          />
        </div>
      </div>
      {isNavExpanded && (
        <hr
          // A resize handle is labelled with the name of the panel that it resizes.
          aria-label={formatMessage(navigationPanelMessages.chats)}
          aria-orientation="vertical"
          aria-valuemin={minSidebarWidth}
          aria-valuemax={maxSidebarWidth}
          aria-valuenow={navWidth}
          tabIndex={0}
          onPointerDown={onPointerDown}
          onPointerMove={({ clientX }) => drag && setNavWidth(drag.width + clientX - drag.x)}
          onLostPointerCapture={() => setDrag(undefined)}
          onKeyDown={onKeyDown}
          className="absolute top-0 right-0 h-full w-2 cursor-col-resize border-0 after:absolute after:inset-x-[3px] after:inset-y-6 after:rounded-full after:transition-colors hover:after:bg-border-tertiary"
        />
      )}
    </div>
  )
}
