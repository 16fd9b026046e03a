import { memo, useMemo } from 'react'
import { readGrowing } from '../readGrowing'
import { CodeLines } from './CodeLines'
import { CopyCodeButton } from './CopyCodeButton'
import { Highlighter } from './highlighter'
import { useGrammar } from './useGrammar'

interface Props {
  language: string
  children: string
}

/** Highlighted code with a copy button. Always left to right. */
export const CodeFenceView = memo(function CodeFenceView({ language, children: code }: Props) {
  const grammar = useGrammar(language)
  const highlight = useMemo(() => readGrowing(() => new Highlighter(grammar)), [grammar])

  return (
    <div className="code-fence" dir="ltr">
      <pre>
        <code className={`language-${language}`}>
          {highlight(code).map((lines, page) => (
            <CodeLines key={page} lines={lines} />
          ))}
        </code>
      </pre>
      <CopyCodeButton code={code} />
    </div>
  )
})
