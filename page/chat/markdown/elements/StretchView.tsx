import { createContext, memo, use, useMemo } from 'react'
import type { Stretch } from '../blocks/blocks'
import type { References } from '../blocks/parser'
import { buildTree } from './buildTree'
import { directionPlugin } from './directionPlugin'
import { drawNodes } from './drawNodes'
import { labelsIn } from './labelsIn'
import { type MarkMentions, mentionPlugin } from './mentionPlugin'

/** Where labels of links lead. The text may define them far from the block that uses them. */
export const TextReferences = createContext<References>({})
export const IsTyped = createContext(false)
export const Mentions = createContext<MarkMentions>(mentionPlugin([]))

/** The references that some tokens use: the same object until one of these changes. */
function useReferences(tokens: Stretch): References {
  const labels = useMemo(() => labelsIn(tokens), [tokens])
  const all = labels.length > 0 ? use(TextReferences) : {}
  const used = JSON.stringify(Object.fromEntries(labels.map((label) => [label, all[label]])))
  return useMemo(() => JSON.parse(used), [used])
}

interface Props {
  tokens: Stretch
  isTight?: boolean
}

/** Draws what some tokens stand for. */
export const StretchView = memo(function StretchView({ tokens, isTight }: Props) {
  const references = useReferences(tokens)
  const isTyped = use(IsTyped)
  const markMentions = use(Mentions)
  return useMemo(() => {
    const nodes = buildTree(tokens, { references, isTyped }, isTight)
    directionPlugin(nodes)
    return drawNodes(markMentions(nodes))
  }, [tokens, references, isTyped, isTight, markMentions])
})

/** Items or rows that are drawn once and for all, as long as their page stays the same. */
export const StretchPage = memo(function StretchPage({
  stretches,
  isTight,
}: {
  stretches: readonly Stretch[]
  isTight?: boolean
}) {
  return stretches.map((tokens, index) => (
    <StretchView key={index} tokens={tokens} isTight={isTight} />
  ))
})
