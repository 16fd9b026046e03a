import './markdown.css'
import { memo, useMemo } from 'react'
import { cn } from '../../ui/cn'
import { BlockReader } from './blocks/BlockReader'
import { numberedNotes } from './blocks/definitions'
import { MessageDirectory } from './code/MarkdownCode'
import { BlockPage } from './elements/BlockView'
import { mentionPlugin } from './elements/mentionPlugin'
import { IsTyped, Mentions, TextReferences } from './elements/StretchView'
import { Footnotes } from './Footnotes'
import { createMathRoom, MathRoom } from './math/MathView'
import { LocalDirectoryFinder } from './paths/localPaths'
import { readGrowing } from './readGrowing'

interface Props {
  content: string
  className?: string
  /** Names that are marked where they follow an "@". */
  mentionNames?: readonly string[]
  /** A person has typed the text, in which "*" and "~" are often no marks. */
  isTyped?: boolean
}

const noNames: readonly string[] = []

/** Draws Markdown, at little cost also while the text streams in: it reads on where it was. */
export const MarkdownContent = memo(function MarkdownContent({
  content,
  className,
  mentionNames = noNames,
  isTyped = false,
}: Props) {
  const readBlocks = useMemo(() => readGrowing(() => new BlockReader()), [])
  const findDirectory = useMemo(() => readGrowing(() => new LocalDirectoryFinder()), [])
  const markMentions = useMemo(() => mentionPlugin(mentionNames), [mentionNames])
  const mathRoom = useMemo(createMathRoom, [])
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
              <MathRoom value={mathRoom}>
                {blocks.map((page, index) => (
                  <BlockPage key={index} blocks={page} />
                ))}
                <Footnotes definitions={definitions} />
              </MathRoom>
            </IsTyped>
          </Mentions>
        </MessageDirectory>
      </TextReferences>
    </div>
  )
})
