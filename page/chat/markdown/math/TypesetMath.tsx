import 'katex/dist/katex.min.css'
import katex from 'katex'
import { useMemo } from 'react'

const errorColor = '#cc0000'

function typeset(tex: string, displayMode: boolean): string | undefined {
  try {
    return katex.renderToString(tex, {
      displayMode,
      throwOnError: false,
      strict: false,
      errorColor,
    })
  } catch {
    return undefined
  }
}

/** A formula as the typesetter draws it, or its source where it is no TeX. */
export default function TypesetMath({ tex, isBlock }: { tex: string; isBlock: boolean }) {
  const html = useMemo(() => typeset(tex, isBlock), [tex, isBlock])
  if (html === undefined) return <span style={{ color: errorColor }}>{tex}</span>
  return <span dangerouslySetInnerHTML={{ __html: html }} />
}
