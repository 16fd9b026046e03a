import { memo } from 'react'
import type { TextPages } from '../report/textPages'

const usualLineLength = 90

const estimateLines = (text: string) =>
  Math.ceil(Math.max(text.split('\n').length, text.length / usualLineLength))

/** Until a page comes into view, it takes the place that its lines will need, without any layout. */
const Page = memo(({ text }: { text: string }) => (
  <span
    style={{ containIntrinsicHeight: `auto ${estimateLines(text)}lh` }}
    className="inline-block w-full align-top [content-visibility:auto]"
  >
    {text}
  </span>
))

/** What a program has printed, however much that is. */
export const LongText = ({ pages }: { pages: TextPages }) => (
  <pre dir="ltr" className="whitespace-pre-wrap wrap-anywhere font-mono text-xs leading-5">
    {pages.map((page, index) => (
      <Page key={index} text={page} />
    ))}
  </pre>
)
