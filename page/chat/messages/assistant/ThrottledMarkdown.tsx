import { type Ref, useMemo } from 'react'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { MarkdownContent } from '../../markdown/MarkdownContent'
import { useThrottled } from './useThrottled'

const longText = 16_000

interface Props {
  /** The element that shows the text. */
  ref: Ref<HTMLDivElement>
  content: string
  isStreaming: boolean
}

/** The text of a reply. While it streams in, it is drawn no more often than the eye needs. */
export function ThrottledMarkdown({ ref, content, isStreaming }: Props) {
  const interval = content.length > longText ? 250 : 50
  const shown = useThrottled(content, isStreaming ? interval : undefined)
  const direction = useMemo(() => detectTextDirection(shown), [shown])
  return (
    <div ref={ref} dir={direction} className="max-w-full">
      <MarkdownContent content={shown} />
    </div>
  )
}
