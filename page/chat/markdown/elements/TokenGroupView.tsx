import { createContext, memo, use, useMemo } from 'react'
import type { TokenGroup } from '../blocks/blocks'
import type { References } from '../blocks/parser'
import { buildTree } from './buildTree'
import { directionPlugin } from './directionPlugin'
import { drawNodes } from './drawNodes'
import { labelsIn } from './labelsIn'
import { type MarkMentions, mentionPlugin } from './mentionPlugin'

/** Link targets by label. The text may define them anywhere, also after their use. */
export const TextReferences = createContext<References>({})
export const Mentions = createContext<MarkMentions>(mentionPlugin([]))

/** Returns the link targets that the tokens use, as the same object until one of them changes. */
function useReferences(tokens: TokenGroup): References {
  const labels = useMemo(() => labelsIn(tokens), [tokens])
  const all = labels.length > 0 ? use(TextReferences) : {}
  const used = JSON.stringify(Object.fromEntries(labels.map((label) => [label, all[label]])))
  return useMemo(() => JSON.parse(used), [used])
}

interface Props {
  tokens: TokenGroup
  isTight?: boolean
}

/** Renders the tokens of an element. */
export const TokenGroupView = memo(function TokenGroupView({ tokens, isTight }: Props) {
  const references = useReferences(tokens)
  const markMentions = use(Mentions)
  return useMemo(() => {
    const nodes = buildTree(tokens, { references }, isTight)
    directionPlugin(nodes)
    return drawNodes(markMentions(nodes))
  }, [tokens, references, isTight, markMentions])
})

/** A page of list items or table rows. Rendered again only when the page changes. */
export const TokenGroupPage = memo(function TokenGroupPage({
  groups,
  isTight,
}: {
  groups: readonly TokenGroup[]
  isTight?: boolean
}) {
  return groups.map((tokens, index) => (
    <TokenGroupView key={index} tokens={tokens} isTight={isTight} />
  ))
})
