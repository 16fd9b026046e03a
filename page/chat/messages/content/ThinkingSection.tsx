import { memo, useState } from 'react'
import { MarkdownContent } from '../../markdown/MarkdownContent'
import { ExpandChevron } from '../../tools/sections/ExpandChevron'

interface Props {
  content: string
  /** The section opens by itself while there is nothing else to read. */
  isExpanded: boolean
}

/** What the model thought before it answered. */
export const ThinkingSection = memo(function ThinkingSection({ content, isExpanded }: Props) {
  const [choice, setChoice] = useState<boolean>()
  const [wasExpanded, setWasExpanded] = useState(isExpanded)
  if (wasExpanded !== isExpanded) {
    setWasExpanded(isExpanded)
    // The answer begins, and the section makes room for it however the user had left it.
    if (wasExpanded) setChoice(undefined)
  }
  const isOpen = choice ?? isExpanded

  return (
    <section className="text-text-secondary text-xs">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setChoice(!isOpen)}
        className="flex cursor-pointer items-center gap-1.5 rounded-sm transition-colors hover:text-text-primary"
      >
        <ExpandChevron size={3} isExpanded={isOpen} />
        <span className="italic">Thinking</span>
      </button>
      {isOpen && <MarkdownContent content={content} className="mt-1 pl-[18px] text-xs italic" />}
    </section>
  )
})
