import { memo } from 'react'
import type { TextPages } from '../../../core/chat/textPages'
import { toPlainOutput } from './plainOutput'

const usualLineLength = 90

const estimateLines = (text: string) =>
  Math.ceil(Math.max(text.split('\n').length, text.length / usualLineLength))

/** Until a page comes into view, it takes the place that its lines will need, without any layout. */
const Page = memo(({ text, isPrinted }: { text: string; isPrinted?: boolean }) => (
  <span
    style={{ containIntrinsicHeight: `auto ${estimateLines(text)}lh` }}
    className="inline-block w-full align-top [content-visibility:auto]"
  >
    {isPrinted ? toPlainOutput(text) : text}
  </span>
))

interface Props {
  pages: TextPages
  /** A program has printed it, and not everything that it meant for a terminal can be shown here. */
  isPrinted?: boolean
}

/** A text of any length. */
export const LongText = ({ pages, isPrinted }: Props) => (
  <pre dir="ltr" className="whitespace-pre-wrap wrap-anywhere font-mono text-xs leading-5">
    {pages.map((page, index) => (
      <Page key={index} text={page} isPrinted={isPrinted} />
    ))}
  </pre>
)
