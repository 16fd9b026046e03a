import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'

interface Props {
  children: ReactNode
  expanded: boolean
  onToggle: () => void
  moreLabel: string
  lessLabel: string
  /** Changes with the content, which is then measured again. */
  measureKey: string
}

const longestOpen = 372
const closedHeight = 340
const fade = 'linear-gradient(to bottom, black 88%, transparent)'

/** Collapses a message that is much longer than others, with a button to expand it. */
export function CollapsibleMessageBody(props: Props) {
  const { children, expanded, onToggle, moreLabel, lessLabel, measureKey } = props
  const content = useRef<HTMLDivElement>(null)
  const [isLong, setIsLong] = useState(false)
  useLayoutEffect(() => {
    setIsLong((content.current?.scrollHeight ?? 0) > longestOpen)
  }, [measureKey])

  const isClosed = isLong && !expanded
  return (
    <>
      <div
        className="overflow-hidden"
        style={isClosed ? { maxHeight: closedHeight, maskImage: fade } : undefined}
      >
        <div ref={content}>{children}</div>
      </div>
      {isLong && (
        <button
          type="button"
          aria-expanded={expanded}
          onClick={onToggle}
          className="mt-1 cursor-pointer rounded-sm text-text-info text-xs hover:underline"
        >
          {expanded ? lessLabel : moreLabel}
        </button>
      )}
    </>
  )
}
