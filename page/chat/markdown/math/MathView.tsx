import { lazy, Suspense } from 'react'

const TypesetMath = lazy(() => import('./TypesetMath'))

interface Props {
  tex: string
  isBlock: boolean
  /** A formula that still streams in shows as source: half of it is seldom right TeX. */
  isOpen: boolean
}

export function MathView({ tex, isBlock, isOpen }: Props) {
  const source = <span className="math-source">{tex}</span>
  return (
    <span className={isBlock ? 'math-block' : undefined} dir="ltr">
      {isOpen ? (
        source
      ) : (
        <Suspense fallback={source}>
          <TypesetMath tex={tex} isBlock={isBlock} />
        </Suspense>
      )}
    </span>
  )
}
