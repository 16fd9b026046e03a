import { createContext, use } from 'react'
import { LocalPathChip } from '../paths/LocalPathChip'
import { parseLocalPathCandidate, resolveBareFileName } from '../paths/localPaths'
import { CodeFenceView } from './CodeFenceView'

/** The folder that a message is about: it may name files without it. */
export const MessageDirectory = createContext<string | undefined>(undefined)

interface Props {
  className?: string
  children: string
}

function InlineCode({ children: text }: Props) {
  const isFileName = resolveBareFileName(text, '/') !== undefined
  // Only file names follow the folder, which changes while the message streams in.
  const directory = isFileName ? use(MessageDirectory) : undefined
  const doc =
    parseLocalPathCandidate(text) ?? (directory ? resolveBareFileName(text, directory) : undefined)
  return doc ? <LocalPathChip doc={doc} /> : <code dir="ltr">{text}</code>
}

/** Code in a fence ends with a line break, code inside a line never does. */
export function MarkdownCode({ className, children: text }: Props) {
  if (!text.endsWith('\n')) return <InlineCode>{text}</InlineCode>
  const language = /language-(\w+)/.exec(className ?? '')?.[1]?.toLowerCase() ?? 'text'
  return <CodeFenceView language={language}>{text.slice(0, -1)}</CodeFenceView>
}
