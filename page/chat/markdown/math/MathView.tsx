import { createContext, lazy, Suspense, use, useState } from 'react'
import { longestFormula, mostTexPerText } from './formulaLimits'

const TypesetMath = lazy(() => import('./TypesetMath'))

export const createMathBudget = () => ({ left: mostTexPerText })
/** Remaining characters for the text that contains the formula. */
export const MathBudget = createContext(createMathBudget())

interface Props {
  tex: string
  isBlock: boolean
  /** Whether the formula is still streaming in. Shown as source until it is complete. */
  isOpen: boolean
}

const Source = ({ tex }: { tex: string }) => <span className="math-source">{tex}</span>

/** Typesets a formula, unless it is long enough to freeze the window. */
function Formula(props: Omit<Props, 'isOpen'>) {
  const budget = use(MathBudget)
  const [isWithinBudget] = useState(() => {
    const { length } = props.tex
    if (length > Math.min(longestFormula, budget.left)) return false
    budget.left -= length
    return true
  })
  return isWithinBudget ? (
    <Suspense>
      <TypesetMath {...props} />
    </Suspense>
  ) : (
    <Source tex={props.tex} />
  )
}

export const MathView = ({ tex, isBlock, isOpen }: Props) => (
  <span className={isBlock ? 'math-block' : undefined} dir="ltr">
    {isOpen ? <Source tex={tex} /> : <Formula key={tex} tex={tex} isBlock={isBlock} />}
  </span>
)
