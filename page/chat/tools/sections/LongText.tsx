import { memo } from 'react'
import type { TextPages } from '../../../core/chat/textPages'
import { toPlainOutput } from './plainOutput'

const typicalLineLength = 90

const estimateLines = (text: string) =>
  Math.ceil(Math.max(text.split('\n').length, text.length / typicalLineLength))

/**
 * A part of the text. While it is off screen, the browser skips its layout and reserves the
 * estimated height.
 */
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
  /** Whether the text is a program's output, which may contain terminal control characters. */
  isPrinted?: boolean
}

/** Shows a text of any length, split into pages to keep the layout fast. */
export const LongText = ({ pages, isPrinted }: Props) => (
  <pre dir="ltr" className="whitespace-pre-wrap wrap-anywhere font-mono text-xs leading-5">
    {pages.map((page, index) => (
      <Page key={index} text={page} isPrinted={isPrinted} />
    ))}
  </pre>
)
