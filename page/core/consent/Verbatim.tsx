import { useIntl } from 'react-intl'
import { revealText } from './revealText'

/** `relative` draws the box above tall letters of other texts that reach into it. */
export const verbatimBox = 'relative rounded-md bg-background-secondary px-2.5 py-1.5'

/** The exact and complete text of what is about to run. */
export const Verbatim = ({
  text,
  reveal = revealText,
}: {
  text: string
  reveal?: typeof revealText
}) => (
  <pre
    dir="ltr"
    className={`${verbatimBox} wrap-anywhere whitespace-pre-wrap font-mono text-xs leading-5`}
  >
    {reveal(text, useIntl())}
  </pre>
)
