/*
 * Draws grey placeholders shaped like the content to come. Each bar starts its pulse a little
 * later than the one before it in its row, and each row later than the row above, so the pulse
 * runs like a wave.
 */
import { SkeletonBar } from './SkeletonBar'

/**
 * Also given to an empty span, so that messages without a picture stay aligned with the others.
 */
const avatar = 'size-7 shrink-0'
/**
 * Line widths in pixels. They serve as React keys too, so they must differ within one message.
 */
const talk = [
  { hasAvatar: true, lines: [72, 210, 150] },
  { hasAvatar: false, lines: [180, 120] },
  { hasAvatar: true, lines: [96, 240] },
]

/**
 * Milliseconds between rows: the third message starts at 120, its second line at 160.
 */
const step = 60
const count = (length: number) => Array.from({ length }, (_, index) => index)

/** Placeholder for messages that are loading. */
export const ColabChatSkeleton = () => (
  <div data-testid="colab-chat-skeleton" className="space-y-5 p-4">
    <SkeletonBar width={96} className="mx-auto" />
    {talk.map(({ hasAvatar, lines }, index) => (
      <div key={index} className="flex gap-2.5">
        {hasAvatar ? (
          <SkeletonBar delay={index * step} className={avatar} />
        ) : (
          <span className={avatar} />
        )}
        <div className="min-w-0 space-y-2">
          <SkeletonBar width={80} delay={index * step + 30} className="h-2.5" />
          {lines.map((width, line) => (
            <SkeletonBar key={width} width={width} delay={index * step + line * 40} />
          ))}
        </div>
      </div>
    ))}
  </div>
)

export const RailMembersSkeleton = ({ rows = 6 }: { rows?: number }) => (
  <div data-testid="colab-rail-members-skeleton" className="space-y-2.5 py-1">
    {count(rows).map((row) => (
      <div key={row} className="flex items-center gap-2">
        <SkeletonBar delay={row * step} className="size-5 shrink-0" />
        <SkeletonBar width={64} delay={row * step + 30} />
        <SkeletonBar width={96} delay={row * step + 60} />
      </div>
    ))}
  </div>
)

/**
 * Used in turn, so a fifth line is 140 wide again.
 */
const lineWidths = [140, 110, 90, 120]

export const RailLinesSkeleton = ({ lines = 3 }: { lines?: number }) => (
  <div data-testid="colab-rail-block-skeleton" className="space-y-2.5 py-1">
    {count(lines).map((line) => (
      <SkeletonBar key={line} width={lineWidths[line % lineWidths.length]} delay={line * step} />
    ))}
  </div>
)
