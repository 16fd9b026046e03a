import { useIntl } from 'react-intl'
import { revealText } from './revealText'

/** In a box of its own, and above whatever letters of other texts reach into it. */
export const verbatimBox = 'relative rounded-md bg-background-secondary px-2.5 py-1.5'

/** What is about to run, whole and to the letter. */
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
