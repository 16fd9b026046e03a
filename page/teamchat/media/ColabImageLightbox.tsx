import { X } from 'lucide-react'
import { Dialog } from 'radix-ui'
import { type MouseEvent, type PointerEvent, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { zIndexLayers } from '../../ui/zIndexLayers'
import { colabMediaMessages as messages } from './messages'
import { isDrag, wholeView, zoom } from './zoomAndDrag'

interface Props {
  src: string
  name: string
  onClose: () => void
}

const doubleClickMs = 250

/** Shows a picture across the window, with zoom and dragging. */
export function ColabImageLightbox({ src, name, onClose }: Props) {
  const { formatMessage } = useIntl()
  const [view, setView] = useState(wholeView)
  const [stage, setStage] = useState<HTMLDivElement | null>(null)
  /** Pointer position minus the picture's offset; undefined while nobody drags. */
  const [dragOffset, setDragOffset] = useState<{ x: number; y: number }>()
  const wasDragged = useRef(false)
  const [openedFrom] = useState(() => document.activeElement)

  useEffect(() => {
    // React's own wheel listener is passive and can't keep the page from scrolling.
    function onWheel(event: WheelEvent) {
      event.preventDefault()
      setView((now) => zoom(now, event.deltaY))
    }
    stage?.addEventListener('wheel', onWheel, { passive: false })
    return () => stage?.removeEventListener('wheel', onWheel)
  }, [stage])

  // Delays closing after a click on the picture, which may be the first of a double click.
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(closing.current), [])
  function click({ target, detail }: MouseEvent) {
    clearTimeout(closing.current)
    if (wasDragged.current || detail > 1) return
    const isOnStage = target instanceof Node && stage?.contains(target)
    closing.current = setTimeout(onClose, isOnStage ? doubleClickMs : 0)
  }

  const pressedAt = useRef({ x: 0, y: 0 })
  function press(event: PointerEvent) {
    if (event.button !== 0) return
    event.currentTarget.setPointerCapture(event.pointerId)
    pressedAt.current = { x: event.clientX, y: event.clientY }
    setDragOffset({ x: event.clientX - view.x, y: event.clientY - view.y })
  }
  function move({ clientX, clientY }: PointerEvent) {
    if (!dragOffset) return
    const { x, y } = pressedAt.current
    wasDragged.current ||= isDrag({ x: clientX - x, y: clientY - y })
    setView((now) => ({ ...now, x: clientX - dragOffset.x, y: clientY - dragOffset.y }))
  }

  return (
    <Dialog.Root open onOpenChange={(open) => !open && onClose()}>
      <Dialog.Portal>
        <Dialog.Overlay
          className="popup-backdrop fixed inset-0 bg-black/50"
          style={{ zIndex: zIndexLayers.OVERLAY + 1 }}
        />
        <Dialog.Content
          aria-describedby={undefined}
          onPointerDownCapture={() => {
            wasDragged.current = false
          }}
          onClick={click}
          onCloseAutoFocus={(event) => {
            event.preventDefault()
            if (openedFrom instanceof HTMLElement) openedFrom.focus()
          }}
          className="popup-backdrop fixed inset-[5%] grid place-items-center overflow-hidden rounded-xl bg-black/85 text-sm text-white shadow-2xl outline-none backdrop-blur-sm"
          style={{ zIndex: zIndexLayers.OVERLAY + 1 }}
        >
          <Dialog.Title className="absolute top-3 right-14 left-4 z-10 truncate font-normal text-shadow-sm">
            {name}
          </Dialog.Title>
          <Dialog.Close
            aria-label={formatMessage(messages.closePreview)}
            className="absolute top-2 right-2 z-10 cursor-pointer rounded-full bg-black/40 p-2 hover:bg-black/60"
          >
            <X className="size-4" />
          </Dialog.Close>
          {/* biome-ignore lint/a11y/noStaticElementInteractions: zooming and dragging need a pointer */}
          <div
            ref={setStage}
            onPointerDown={press}
            onPointerMove={move}
            onPointerUp={() => setDragOffset(undefined)}
            onPointerCancel={() => setDragOffset(undefined)}
            onDoubleClick={() => setView(wholeView)}
            className={cn(
              'grid size-[80%] touch-none place-items-center',
              dragOffset ? 'cursor-grabbing' : 'cursor-grab',
            )}
          >
            <img
              src={src}
              alt={name}
              draggable={false}
              className={cn(
                'max-h-full max-w-full object-contain',
                !dragOffset && 'transition-transform duration-120 ease-out',
              )}
              style={{ transform: `translate(${view.x}px, ${view.y}px) scale(${view.scale})` }}
            />
          </div>
          <p className="absolute bottom-3 rounded-full bg-black/40 px-3 py-1 text-white/80 text-xs">
            {formatMessage(messages.previewHint, { percent: Math.round(view.scale * 100) })}
          </p>
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}
