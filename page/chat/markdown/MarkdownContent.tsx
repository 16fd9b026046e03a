import './markdown.css'
import { memo, useMemo } from 'react'
import { cn } from '../../ui/cn'
import { BlockReader } from './blocks/BlockReader'
import { MessageDirectory } from './code/MarkdownCode'
import { BlockPage } from './elements/BlockView'
import { mentionPlugin } from './elements/mentionPlugin'
import { IsTyped, Mentions, TextReferences } from './elements/TokenGroupView'
import { Footnotes, numberedNotes } from './Footnotes'
import { createMathBudget, MathBudget } from './math/MathView'
import { LocalDirectoryFinder } from './paths/localPaths'
import { readGrowing } from './readGrowing'

interface Props {
  content: string
  className?: string
  /** Names to mark when they follow an "@". */
  mentionNames?: readonly string[]
  /**
   * Whether a person typed the text. Then "*", "~" and "\" are more often ordinary characters, and
   * list items keep their numbers.
   */
  isTyped?: boolean
}

const noNames: readonly string[] = []

/** Renders Markdown. While the text streams in, only its new part is parsed. */
export const MarkdownContent = memo(function MarkdownContent({
  content,
  className,
  mentionNames = noNames,
  isTyped = false,
}: Props) {
  const readBlocks = useMemo(() => readGrowing(() => new BlockReader()), [])
  const findDirectory = useMemo(() => readGrowing(() => new LocalDirectoryFinder()), [])
  const markMentions = useMemo(() => mentionPlugin(mentionNames), [mentionNames])
  const mathBudget = useMemo(createMathBudget, [])
  const { blocks, definitions } = readBlocks(content)
  const references = useMemo(() => {
    const notes = numberedNotes(definitions).map((label, index) => [
      label,
      { href: String(index + 1), title: '' },
    ])
    return { ...definitions.references, ...Object.fromEntries(notes) }
  }, [definitions])

  return (
    <div className={cn('markdown', className)}>
      <TextReferences value={references}>
        <MessageDirectory value={findDirectory(content)}>
          <Mentions value={markMentions}>
            <IsTyped value={isTyped}>
              <MathBudget value={mathBudget}>
                {blocks.map((page, index) => (
                  <BlockPage key={index} blocks={page} />
                ))}
                <Footnotes definitions={definitions} />
              </MathBudget>
            </IsTyped>
          </Mentions>
        </MessageDirectory>
      </TextReferences>
    </div>
  )
})
