import 'katex/dist/katex.min.css'
import { useEffect, useState } from 'react'
import { canTypeset, errorColor, typeset, waitForRoom } from './typeset'

/** A formula as the typesetter draws it, or its source where it is no TeX. */
export default function TypesetMath({ tex, isBlock }: { tex: string; isBlock: boolean }) {
  const [html, setHtml] = useState(() => (canTypeset() ? typeset(tex, isBlock) : undefined))
  const isWaiting = html === undefined
  useEffect(() => {
    if (isWaiting) return waitForRoom(() => setHtml(typeset(tex, isBlock)))
  }, [isWaiting, tex, isBlock])

  if (html) return <span dangerouslySetInnerHTML={{ __html: html }} />
  return (
    <span className="math-source" style={isWaiting ? undefined : { color: errorColor }}>
      {tex}
    </span>
  )
}
