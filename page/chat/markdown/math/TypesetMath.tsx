import 'katex/dist/katex.min.css'
import { useEffect, useState } from 'react'
import { canTypeset, errorColor, typeset, waitForBudget } from './typeset'

/** Shows a typeset formula, or its source if that isn't valid TeX. */
export default function TypesetMath({ tex, isBlock }: { tex: string; isBlock: boolean }) {
  const [html, setHtml] = useState(() => (canTypeset() ? typeset(tex, isBlock) : undefined))
  const isWaiting = html === undefined
  useEffect(() => {
    if (isWaiting) return waitForBudget(() => setHtml(typeset(tex, isBlock)))
  }, [isWaiting, tex, isBlock])

  if (html) return <span dangerouslySetInnerHTML={{ __html: html }} />
  return (
    <span className="math-source" style={isWaiting ? undefined : { color: errorColor }}>
      {tex}
    </span>
  )
}
