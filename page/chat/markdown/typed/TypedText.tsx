import { use, useMemo } from 'react'
import { limitAccents } from '../../../core/limitAccents'
import { trimMessage } from '../../../core/trimMessage'
import { directionPlugin } from '../elements/directionPlugin'
import { drawNodes } from '../elements/drawNodes'
import { Mentions } from '../elements/TokenGroupView'
import { buildTypedTree } from './buildTypedTree'

/** Unifies the line breaks of other systems. */
const prepare = (text: string) => trimMessage(limitAccents(text).replace(/\r\n?/g, '\n'))

/** Renders a text that a person typed. */
export function TypedText({ text }: { text: string }) {
  const markMentions = use(Mentions)
  return useMemo(() => {
    const nodes = buildTypedTree(prepare(text))
    directionPlugin(nodes)
    return <div className="markdown-page">{drawNodes(markMentions(nodes))}</div>
  }, [text, markMentions])
}
