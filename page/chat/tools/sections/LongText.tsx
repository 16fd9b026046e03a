import { memo } from 'react'
import type { TextPages } from '../../../core/chat/textPages'
import { toPlainOutput } from './plainOutput'

const typicalLineLength = 90

const estimateLines = (text: string) =>
  Math.ceil(Math.max(text.split('\n').length, text.length / typicalLineLength))

const getHeight = (lines: number) => ({ containIntrinsicHeight: `auto ${lines}lh` })
const skippedOffScreen = 'inline-block w-full align-top [content-visibility:auto]'

interface PageProps {
  text: string
  isPrinted?: boolean
}

/**
 * A part of the text. While it is off screen, the browser skips its layout and reserves the
 * estimated height.
 */
const Page = memo(({ text, isPrinted }: PageProps) => (
  <span style={getHeight(estimateLines(text))} className={skippedOffScreen}>
    {isPrinted ? toPlainOutput(text) : text}
  </span>
))

/**
 * Even skipped pages cost the browser some work in every frame. Those in a skipped group cost none,
 * which keeps the window usable while a command prints many megabytes.
 */
const PageGroup = memo(
  ({ texts, isPrinted }: { texts: readonly string[]; isPrinted?: boolean }) => (
    <span
      style={getHeight(texts.reduce((lines, text) => lines + estimateLines(text), 0))}
      className={skippedOffScreen}
    >
      {texts.map((text, index) => (
        <Page key={index} text={text} isPrinted={isPrinted} />
      ))}
    </span>
  ),
)

interface Props {
  pages: TextPages
  /** Whether the text is a program's output, which may contain terminal control characters. */
  isPrinted?: boolean
}

/** Shows a text of any length, split into pages to keep the layout fast. */
export const LongText = ({ pages, isPrinted }: Props) => (
  <pre dir="ltr" className="whitespace-pre-wrap wrap-anywhere font-mono text-xs leading-5">
    {pages.map((texts, index) => (
      <PageGroup key={index} texts={texts} isPrinted={isPrinted} />
    ))}
  </pre>
)
