import { type Ref, useMemo } from 'react'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { MarkdownContent } from '../../markdown/MarkdownContent'
import { drawingInterval } from './drawingInterval'
import { useThrottled } from './useThrottled'

interface Props {
  /** The element that shows the text. */
  ref: Ref<HTMLDivElement>
  content: string
  isStreaming: boolean
}

/** The text of a reply. While it streams in, it is drawn no more often than the eye needs. */
export function ThrottledMarkdown({ ref, content, isStreaming }: Props) {
  const shown = useThrottled(content, isStreaming ? drawingInterval : undefined)
  const direction = useMemo(() => detectTextDirection(shown), [shown])
  return (
    <div ref={ref} dir={direction} className="max-w-full">
      <MarkdownContent content={shown} />
    </div>
  )
}
