import { createContext, lazy, Suspense, use, useState } from 'react'

const TypesetMath = lazy(() => import('./TypesetMath'))

/** How many characters of TeX are typeset in one text: each turns into dozens of elements. */
const mostInText = 20_000
const longestFormula = 3000

export const createMathRoom = () => ({ left: mostInText })
/** What is left of that in the text around a formula. */
export const MathRoom = createContext(createMathRoom())

interface Props {
  tex: string
  isBlock: boolean
  /** A formula that still streams in shows as source: half of it is seldom right TeX. */
  isOpen: boolean
}

const Source = ({ tex }: { tex: string }) => <span className="math-source">{tex}</span>

/** Formulas longer than any that people write could stop the window for minutes, and stay source. */
function Formula(props: Omit<Props, 'isOpen'>) {
  const room = use(MathRoom)
  const [hasRoom] = useState(() => {
    const { length } = props.tex
    if (length > Math.min(longestFormula, room.left)) return false
    room.left -= length
    return true
  })
  const source = <Source tex={props.tex} />
  return hasRoom ? (
    <Suspense fallback={source}>
      <TypesetMath {...props} />
    </Suspense>
  ) : (
    source
  )
}

export const MathView = ({ tex, isBlock, isOpen }: Props) => (
  <span className={isBlock ? 'math-block' : undefined} dir="ltr">
    {isOpen ? <Source tex={tex} /> : <Formula key={tex} tex={tex} isBlock={isBlock} />}
  </span>
)
