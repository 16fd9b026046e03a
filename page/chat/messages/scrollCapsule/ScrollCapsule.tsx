import { ArrowDown } from 'lucide-react'
import { cn } from '../../../ui/cn'
import { getTopInside, layoutMarkers, type ScrollMarker, thinMarkers } from './scrollMarkers'
import { useScrollMarkers } from './useScrollMarkers'

const longestTrack = 144
const trackPerMarker = 14
const trackInset = 6
const spaceAbove = 12

interface Props {
  getViewport: () => HTMLElement | null
  /** Any value that changes with the displayed messages. */
  refreshKey: string
  onScrollToBottom: () => void
  /** Called with an offset in pixels from the top of the scrolled content. */
  onJumpTo: (top: number) => void
  jumpToBottomLabel: string
  jumpToMessageLabel: string
}

/**
 * Floating control that scrolls to each of the user's messages and to the end of the conversation.
 */
export function ScrollCapsule(props: Props) {
  const { getViewport, onJumpTo, jumpToBottomLabel, jumpToMessageLabel } = props
  const { markers, progress } = useScrollMarkers(getViewport, props.refreshKey)
  const trackHeight = Math.min(longestTrack, trackPerMarker * markers.length)
  const height = Math.max(0, trackHeight - trackInset)
  const shown = thinMarkers(markers, height)
  const positions = layoutMarkers(shown, height)
  const current = shown.findLast(({ ratio }) => ratio <= progress + 0.001)

  /** Measures the message again, since it may have moved. */
  function jumpTo({ anchor, top }: ScrollMarker) {
    const viewport = getViewport()
    const row = viewport?.querySelector(
      `[data-message-role="user"][data-message-index="${anchor}"]`,
    )
    onJumpTo(Math.max(0, (viewport && row ? getTopInside(viewport, row) : top) - spaceAbove))
  }

  return (
    <nav
      data-testid="scroll-to-bottom-capsule"
      // In a narrow window the markers are hidden until hover or focus, and the button moves into
      // the line below the messages.
      className="group/capsule absolute right-6 bottom-3 z-10 flex w-9 flex-col items-center rounded-full border border-border-primary bg-background-primary py-1 shadow-md @max-[840px]:bottom-0 @max-[840px]:py-0 dark:border-border-secondary"
    >
      {shown.length > 0 && (
        <div
          data-testid="scroll-markers"
          className="relative w-full @max-[840px]:mt-1 @max-[840px]:group-[:not(:hover,:focus-within)]/capsule:hidden"
          style={{ height: trackHeight }}
        >
          {shown.map((marker, index) => (
            <button
              key={marker.anchor}
              type="button"
              data-testid="scroll-marker"
              aria-label={marker.preview || jumpToMessageLabel}
              aria-current={marker === current || undefined}
              title={marker.preview || jumpToMessageLabel}
              onClick={() => jumpTo(marker)}
              style={{ top: (positions[index] ?? 0) + trackInset / 2 }}
              className="group absolute inset-x-0 flex h-[9px] -translate-y-1/2 cursor-pointer items-center justify-center"
            >
              <span
                className={cn(
                  'rounded-full transition-all group-hover:size-2 group-hover:opacity-100',
                  marker === current
                    ? 'size-2 bg-text-primary'
                    : 'size-1.5 bg-text-secondary opacity-40',
                )}
              />
            </button>
          ))}
        </div>
      )}
      <button
        type="button"
        data-testid="scroll-to-bottom-button"
        aria-label={jumpToBottomLabel}
        title={jumpToBottomLabel}
        onClick={props.onScrollToBottom}
        className="flex h-[26px] w-full cursor-pointer items-center justify-center text-text-secondary hover:text-text-primary"
      >
        <ArrowDown className="size-4" />
      </button>
    </nav>
  )
}
