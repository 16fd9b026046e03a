import { useMemo } from 'react'
import { BlockReader } from './blocks/blockReader'
import { BlockPage } from './elements/BlockView'
import { TextReferences } from './elements/TokenGroupView'
import { Footnotes, numberedNotes } from './Footnotes'
import { readGrowing } from './readGrowing'

/** Renders an agent's text. While it streams in, only its new part is parsed. */
export function StreamedText({ text }: { text: string }) {
  const readBlocks = useMemo(() => readGrowing(() => new BlockReader()), [])
  const { blocks, definitions } = readBlocks(text)
  const references = useMemo(() => {
    const notes = numberedNotes(definitions).map((label, index) => [
      label,
      { href: String(index + 1), title: '' },
    ])
    return { ...definitions.references, ...Object.fromEntries(notes) }
  }, [definitions])

  return (
    <TextReferences value={references}>
      {blocks.map((page, index) => (
        <BlockPage key={index} blocks={page} />
      ))}
      <Footnotes definitions={definitions} />
    </TextReferences>
  )
}
