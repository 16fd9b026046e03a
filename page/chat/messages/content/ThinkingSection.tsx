import { memo, useState } from 'react'
import { MarkdownContent } from '../../markdown/MarkdownContent'
import { ExpandChevron } from '../../tools/sections/ExpandChevron'

interface Props {
  content: string
  /** Default state: expanded while the message has no other content. */
  isExpanded: boolean
}

/** Collapsible section with the model's thoughts. */
export const ThinkingSection = memo(function ThinkingSection({ content, isExpanded }: Props) {
  const [choice, setChoice] = useState<boolean>()
  const [wasExpanded, setWasExpanded] = useState(isExpanded)
  if (wasExpanded !== isExpanded) {
    setWasExpanded(isExpanded)
    // Collapses the section when the reply begins, even if the user had opened it.
    if (wasExpanded) setChoice(undefined)
  }
  const isOpen = choice ?? isExpanded

  return (
    <section className="text-text-secondary text-xs">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setChoice(!isOpen)}
        className="flex cursor-pointer select-none items-center gap-1.5 rounded-sm transition-colors hover:text-text-primary"
      >
        <ExpandChevron size={3} isExpanded={isOpen} />
        <span className="italic">Thinking</span>
      </button>
      {isOpen && (
        <MarkdownContent
          content={content}
          isGrowing={isExpanded}
          className="mt-1 mb-2 pl-[18px] text-xs/5 italic"
        />
      )}
    </section>
  )
})
