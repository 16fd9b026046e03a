import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import type { McpContent } from '../../../core/chat/chatMessage'
import { toTextPages } from '../../../core/chat/textPages'
import { toolCallWithResponseMessages as messages } from '../messages'
import { ExpandableSection } from './ExpandableSection'
import { LongText } from './LongText'

function ResultText({ text }: { text: string }) {
  const pages = useMemo(() => toTextPages(text.trim()), [text])
  return (
    <div className="thin-scrollbar max-h-128 overflow-auto">
      <LongText isPrinted pages={pages} />
    </div>
  )
}

function ResultImage({ data, mimeType }: { data: string; mimeType: string }) {
  const { formatMessage } = useIntl()
  return (
    <img
      src={`data:${mimeType};base64,${data}`}
      alt={formatMessage(messages.toolResultAlt)}
      onError={({ currentTarget }) => {
        console.error('Failed to load image')
        currentTarget.hidden = true
      }}
      className="h-auto max-w-full rounded-md"
    />
  )
}

function ResultContent({ result }: { result: McpContent }) {
  if (result.type === 'text') return <ResultText text={result.text} />
  if (result.type === 'image')
    return result.mimeType.startsWith('image') ? <ResultImage {...result} /> : null
  return result.type === 'resource' || result.type === 'resource_link' ? (
    <ResultText text={JSON.stringify(result, null, 2)} />
  ) : null
}

/** One content item of a tool's result. */
export function ToolResultView({ result }: { result: McpContent }) {
  const { formatMessage } = useIntl()
  return (
    <ExpandableSection label={formatMessage(messages.output)}>
      <ResultContent result={result} />
    </ExpandableSection>
  )
}
