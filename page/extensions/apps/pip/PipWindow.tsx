import { Maximize2, X } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { mcpAppRendererMessages as messages } from '../messages'
import { ModeButton } from '../modes/ModeButton'
import type { PipDragHandlers } from './pipDragHandlers'
import { type PipHandle, type PipRect, pipHandleRect, pipHandles } from './pipRect'

interface Props {
  geometry: PipRect
  moveHandlers: PipDragHandlers
  resizeHandlers: Record<PipHandle, PipDragHandlers>
  title: string
  /** Undefined when the app doesn't support full screen. */
  onFullscreen?: () => void
  onClose: () => void
}

const arrowKeys = 'ArrowUp ArrowDown ArrowLeft ArrowRight'

const cursors: Record<PipHandle, string> = {
  top: 'cursor-ns-resize',
  bottom: 'cursor-ns-resize',
  left: 'cursor-ew-resize',
  right: 'cursor-ew-resize',
  'top-left': 'cursor-nwse-resize',
  'bottom-right': 'cursor-nwse-resize',
  'top-right': 'cursor-nesw-resize',
  'bottom-left': 'cursor-nesw-resize',
}

/** Title bar, resize handles and buttons of a floating app. */
export function PipWindow(props: Props) {
  const { geometry, moveHandlers, resizeHandlers, title, onFullscreen, onClose } = props
  const { formatMessage } = useIntl()
  return (
    <>
      <div
        className={cn(
          'absolute inset-x-3 top-3 h-11 rounded-t-lg border border-border-primary border-b-0 bg-background-secondary',
          'translate-y-1 opacity-0 transition-[opacity,translate] duration-200',
          'touch:pointer-events-auto touch:translate-y-0 touch:opacity-100',
          'group-focus-within/pip:pointer-events-auto group-focus-within/pip:translate-y-0 group-focus-within/pip:opacity-100',
          'group-hover/pip:pointer-events-auto group-hover/pip:translate-y-0 group-hover/pip:opacity-100',
        )}
      >
        {/* biome-ignore lint/a11y/useSemanticElements: a button would not take part in the drag. */}
        <div
          role="button"
          tabIndex={0}
          aria-label={formatMessage(messages.movePipWindow)}
          aria-keyshortcuts={arrowKeys}
          className="-outline-offset-2 absolute inset-0 cursor-grab touch-none rounded-t-lg active:cursor-grabbing"
          {...moveHandlers}
        />
        <div className="pointer-events-none relative flex h-8 items-center px-1">
          <p className="min-w-0 flex-1 truncate px-16 text-center font-medium text-xs">
            {/* As in `FullscreenHeader`, an app must not pose as Qem itself. */}
            App: {title}
          </p>
          <div className="pointer-events-auto absolute right-1 flex">
            {onFullscreen && (
              <ModeButton label={messages.fullscreen} icon={<Maximize2 />} onClick={onFullscreen} />
            )}
            <ModeButton label={messages.close} icon={<X />} onClick={onClose} />
          </div>
        </div>
      </div>
      {pipHandles.map((handle) => (
        <div
          key={handle}
          className={cn('pointer-events-auto absolute z-20 touch-none', cursors[handle])}
          style={pipHandleRect(handle, geometry)}
          {...resizeHandlers[handle]}
          {...(handle === 'bottom-right'
            ? {
                role: 'button',
                tabIndex: 0,
                'aria-label': formatMessage(messages.resizePipWindow),
                'aria-keyshortcuts': arrowKeys,
              }
            : { 'aria-hidden': true, onKeyDown: undefined })}
        />
      ))}
    </>
  )
}
