import { createContext, use } from 'react'
import { LocalPathChip } from '../paths/LocalPathChip'
import { parseLocalPathCandidate, resolveBareFileName } from '../paths/localPaths'
import { CodeFenceView } from './CodeFenceView'

/** First folder mentioned in the message. File names without a path are looked for there. */
export const MessageDirectory = createContext<string | undefined>(undefined)

interface Props {
  className?: string
  children: string
}

function InlineCode({ children: text }: Props) {
  const isFileName = resolveBareFileName(text, '/') !== undefined
  // Other code skips the context, so that it needn't render again when the folder changes.
  const directory = isFileName ? use(MessageDirectory) : undefined
  const doc =
    parseLocalPathCandidate(text) ?? (directory ? resolveBareFileName(text, directory) : undefined)
  return doc ? <LocalPathChip doc={doc} /> : <code dir="ltr">{text}</code>
}

/** Distinguishes fenced from inline code by the line break at the end. */
export function MarkdownCode({ className, children: text }: Props) {
  if (!text.endsWith('\n')) return <InlineCode>{text}</InlineCode>
  const language = /language-(\w+)/.exec(className ?? '')?.[1]?.toLowerCase() ?? 'text'
  return <CodeFenceView language={language}>{text.slice(0, -1)}</CodeFenceView>
}
