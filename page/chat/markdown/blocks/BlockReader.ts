import { type Pages, withMore } from '../../../core/pagedList'
import { SourceText } from '../source/SourceText'
import { type Block, blockOf, type Stretch, stretchesOf } from './blocks'
import { countFinished, lineOf } from './certainty'
import { type Definitions, definitionsIn, joinDefinitions, noDefinitions } from './definitions'
import { Lines } from './Lines'
import { beginningOf } from './longBlocks'
import { parseBlocks, type References } from './parser'

interface ReadText {
  blocks: Pages<Block>
  definitions: Definitions
}

/**
 * Reads a text that grows into blocks. What no later text can change is parsed once: each call
 * goes on from the last block, or from the last item, row or line of a long one.
 */
export class BlockReader {
  private readonly source = new SourceText()
  private finished: ReadText = { blocks: [], definitions: noDefinitions }
  /** The finished beginning of the block that the tail starts with, if it has one. */
  private begun: Block | undefined
  /** The final lines from where the parser goes on. */
  private tail = ''

  read(content: string): ReadText {
    const { settled, loose } = this.source.read(content)
    if (settled) this.finishBlocks(this.tail + settled)
    const { stretches, found } = this.parse((this.tail + loose).trimEnd())
    return this.finishedWith(stretches, found)
  }

  private parse(text: string) {
    const found: References = Object.create(this.finished.definitions.references)
    return { stretches: stretchesOf(parseBlocks(text, found)), found }
  }

  private finishedWith(stretches: readonly Stretch[], found: References): ReadText {
    const blocks = stretches.map((stretch, index) =>
      blockOf(stretch, index === 0 ? this.begun : undefined),
    )
    return {
      blocks: withMore(this.finished.blocks, blocks),
      definitions: joinDefinitions(this.finished.definitions, definitionsIn(stretches, found)),
    }
  }

  private finishBlocks(text: string) {
    const { stretches, found } = this.parse(text)
    const lines = new Lines(text)
    const count = countFinished(stretches, lines)
    if (count > 0) {
      this.finished = this.finishedWith(stretches.slice(0, count), found)
      this.begun = undefined
    }
    const open = stretches[count]
    this.tail = open ? lines.slice(lineOf(open)) : ''
    if (!open || count < stretches.length - 1) return

    const beginning = beginningOf(open, lines, this.begun)
    if (!beginning) return
    const { blocks, definitions } = this.finished
    const more = definitionsIn(beginning.parts, found)
    this.finished = { blocks, definitions: joinDefinitions(definitions, more) }
    this.begun = beginning.block
    this.tail = beginning.tail
  }
}
