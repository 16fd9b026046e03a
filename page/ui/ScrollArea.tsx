import { ScrollArea as Kit } from 'radix-ui'
import {
  type ComponentProps,
  type ReactNode,
  type Ref,
  type RefObject,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import { cn } from './cn'
import { isAtEnd, useAutoScroll } from './useAutoScroll'

export interface ScrollAreaHandle {
  scrollToBottom(): void
  scrollToPosition(options: ScrollToOptions): void
  isAtBottom(): boolean
  readonly isFollowing: boolean
  viewportRef: RefObject<HTMLDivElement | null>
}

interface Props extends Omit<ComponentProps<typeof Kit.Root>, 'ref'> {
  ref?: Ref<ScrollAreaHandle>
  children: ReactNode
  /** Follows the end of growing content until the user scrolls away from it. */
  autoScroll?: boolean
  /** Called with false when the user leaves the end, and with true when the view is there again. */
  onScrollChange?: (atEnd: boolean) => void
  handleScroll?: (viewport: HTMLDivElement) => void
  /** Set to 0 for content without controls, which the keyboard couldn't scroll otherwise. */
  tabIndex?: number
  /** Padding of the content in units of 4 px. */
  paddingX?: number
  paddingY?: number
}

const steps = (count?: number) => (count === undefined ? undefined : `${count / 4}rem`)

export function ScrollArea({
  ref,
  className,
  children,
  autoScroll = false,
  onScrollChange,
  handleScroll,
  paddingX,
  paddingY,
  tabIndex,
  ...rest
}: Props) {
  const viewportRef = useRef<HTMLDivElement>(null)
  const contentRef = useRef<HTMLDivElement>(null)
  const [scrolled, setScrolled] = useState(false)
  const follow = useAutoScroll({ viewportRef, contentRef, autoScroll, onChange: onScrollChange })

  useImperativeHandle(ref, () => ({
    scrollToBottom: follow.scrollToEnd,
    scrollToPosition: follow.scrollTo,
    isAtBottom: () => !!viewportRef.current && isAtEnd(viewportRef.current),
    get isFollowing() {
      return follow.isFollowing()
    },
    viewportRef,
  }))

  return (
    <Kit.Root
      data-slot="scroll-area"
      data-scrolled={scrolled}
      className={cn('relative overflow-hidden', className)}
      onWheelCapture={follow.onReaderAction}
      onTouchMoveCapture={follow.onReaderAction}
      onKeyDownCapture={follow.onReaderAction}
      onPointerMoveCapture={({ buttons }) => buttons > 0 && follow.onReaderAction()}
      {...rest}
    >
      <Kit.Viewport
        ref={viewportRef}
        tabIndex={tabIndex}
        onScroll={({ currentTarget }) => {
          follow.onScroll(currentTarget)
          setScrolled(currentTarget.scrollTop > 0)
          handleScroll?.(currentTarget)
        }}
        onClickCapture={(event) => follow.onClick(event.currentTarget, event)}
        // `block` replaces the table layout of Radix's inner wrapper, which long lines would widen.
        className="-outline-offset-2 size-full rounded-[inherit] [&>div]:block!"
      >
        <div
          ref={contentRef}
          style={{ paddingInline: steps(paddingX), paddingBlock: steps(paddingY) }}
        >
          {children}
        </div>
      </Kit.Viewport>
      <Kit.Scrollbar orientation="vertical" className="flex w-2.5 touch-none select-none p-px">
        <Kit.Thumb className="relative flex-1 rounded-full bg-border-tertiary" />
      </Kit.Scrollbar>
      <Kit.Corner />
    </Kit.Root>
  )
}
